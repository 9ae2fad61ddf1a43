using Borvane.Client.Progression;
using Borvane.Client.Services;
using Borvane.Game.Core;

namespace Borvane.Client.Heroes;

/// <summary>
/// The equipment of a hero, as its page shows it and as the hero takes it into a match. Each slot has what the player has
/// equipped, or the default of the hero's class. Defaults are free and not in the inventory.
/// </summary>
public sealed record HeroLoadOut(WornItem Gadget, IReadOnlyList<WornItem> Perks)
{
    /// <summary>The equipment of a hero that the player owns.</summary>
    public static HeroLoadOut Of(InventoryItem hero)
    {
        var given = ServiceLocator.Resolve<IPlayerSessionModel>().GetCharacterEquipment(hero.InventoryItemId!.Id);
        return Of((CharacterItemData)hero.ItemData!, Find(given?.Gadgets), Find(given?.Perks));
    }

    /// <param name="gadgets">What the player has equipped, like the perks.</param>
    public static HeroLoadOut Of(CharacterItemData hero, IReadOnlyList<WornItem> gadgets, IReadOnlyList<WornItem> perks)
    {
        var assets = World.Current.Assets;
        var defaults = assets.Get<StarterPerks>("starter_perks").Perks[hero.HeroClass];

        // A default that the player has equipped too, at any level, gives its slot to another one.
        var free = defaults.Skip(perks.Count).Concat(defaults).ExceptBy(perks.Select(static perk => WithoutLevel(perk.Item)), WithoutLevel);
        return new(
            gadgets.Count > 0 ? gadgets[0] : new(assets.Get<AbilityItemData>("grenade_default")),
            [.. perks.Concat(free.Select(static perk => new WornItem(perk))).Take(hero.PerkSlotsConfig.PerkData.Count)]);
    }

    /// <summary>Returns a perk's name without its level, the two digits at the end.</summary>
    private static string WithoutLevel(AbilityItemData perk) => perk.AssetName[..^2];

    private static WornItem[] Find(IEnumerable<string>? ids)
    {
        var owned = ServiceLocator.Resolve<IInventoryRepository>().Inventory.Value;
        return
        [
            .. (ids ?? []).Select(id => owned.FirstOrDefault(item => item.InventoryItemId!.Id == id))
                .OfType<InventoryItemAbility>()
                .Select(static item => new WornItem(item.AbilityItemData!, item)),
        ];
    }
}

/// <summary>An item in one of a hero's slots.</summary>
/// <param name="Own">The player's item; null for a default of the class.</param>
public readonly record struct WornItem(AbilityItemData Item, InventoryItem? Own = null)
{
    public string Id => Own?.InventoryItemId!.Id ?? AssetIdUtils.FromCurrencyItemDataStringId(Item);
}
