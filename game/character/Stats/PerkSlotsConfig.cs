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
