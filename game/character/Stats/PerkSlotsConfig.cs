using Borvane.Protocol.Assets;

namespace Borvane.Game.Character;

/// <summary>The perk slots of a hero.</summary>
public sealed class PerkSlotsConfig : DataAsset
{
    [Stored]
    private PerkData[] perkData = [];

    public IReadOnlyList<PerkData> PerkData => perkData;
}

public struct PerkData
{
    /// <summary>The hero's level that opens the slot.</summary>
    public int UnlockLevel;
}

public static class PerkDataExtensions
{
    /// <summary>Converts the slots to messages for the backend.</summary>
    public static IEnumerable<CharacterPerkSlot> ToCharacterPerkSlots(this IEnumerable<PerkData> perkData) =>
        perkData.Select(perk => new CharacterPerkSlot { UnlockLevel = (uint)perk.UnlockLevel });
}
