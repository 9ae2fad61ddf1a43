using Borvane.Game.Abilities;
using Borvane.Game.Combat;
using Borvane.Game.Core;

namespace Borvane.Client.Match.Texts;

/// <summary>The pictures and texts of a weapon. Pictures are referred to by name.</summary>
public sealed class WeaponUiData : DataAsset
{
    /// <summary>The term of the weapon's name.</summary>
    public string WeaponName = "";

    [Stored]
    public AbilityId Id { get; private set; } = null!;

    [Stored]
    public string? Icon { get; private set; }

    [Stored]
    private string? rarityBG;

    /// <summary>The model for the lobby.</summary>
    [Stored]
    public AssetObjectReference? MenuVisualAsset { get; private set; }

    public string? RarityBg => rarityBG;
}

public interface IWeaponUiRepository : IReadOnlyDictionary<AbilityId, WeaponUiData>
{
    Color GetWeaponColour(WeaponRarity rarity);
}

/// <summary>The pictures and texts of all weapons.</summary>
public sealed class WeaponUiRepository : ScriptableRepository<AbilityId, WeaponUiData>, IWeaponUiRepository
{
    [Stored]
    private SerializableDictionary<WeaponRarity, Color> weaponColour = [];

    public Color GetWeaponColour(WeaponRarity rarity) => weaponColour.TryGetValue(rarity, out var colour) ? colour : Color.White;

    protected override void InitDictionary() => dictionary = items.ToDictionary(weapon => weapon.Id);
}
