namespace Borvane.Game.Core;

/// <summary>How rare an item is. The backend uses the same numbers.</summary>
public enum Rarity
{
    Na = 0,
    Common = 1,
    Uncommon = 2,
    Rare = 3,
    Epic = 4,
    Legendary = 5,
    Zarvik = 6,
}

/// <summary>The names of rarities that players see.</summary>
public static class RarityExtension
{
    /// <summary>Returns the localization key for a hero of this rarity.</summary>
    public static string GetNftHeroRarityLocalizationKey(this Rarity rarity) => rarity switch
    {
        Rarity.Common => "rarity_standard",
        Rarity.Uncommon => "rarity_strong",
        Rarity.Rare => "rarity_super_strong",
        Rarity.Epic => "rarity_powerful",
        Rarity.Legendary => "rarity_super_powerful",
        Rarity.Zarvik => "rarity_zarvik",
        _ => throw new ArgumentOutOfRangeException(nameof(rarity), rarity, "No hero has this rarity."),
    };
}
