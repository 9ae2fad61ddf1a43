using Borvane.Client.Progression;
using Borvane.Client.Services;
using Borvane.Game.Core;

namespace Borvane.Client.Heroes;

/// <summary>
/// What a hero wears: in each place what the player gave him, and in an empty one what his class begins with. That is free and lies
/// in no bag. His page shows it, and he takes it into a match.
/// </summary>
public sealed record HeroLoadOut(WornItem Gadget, IReadOnlyList<WornItem> Perks)
{
    /// <summary>Of somebody whom the player owns.</summary>
    public static HeroLoadOut Of(InventoryItem hero)
    {
        var given = ServiceLocator.Resolve<IPlayerSessionModel>().GetCharacterEquipment(hero.InventoryItemId!.Id);
        return Of((CharacterItemData)hero.ItemData!, Find(given?.Gadgets), Find(given?.Perks));
    }

    /// <param name="hero">The hero.</param>
    /// <param name="gadgets">What he was given, as the next.</param>
    public static HeroLoadOut Of(CharacterItemData hero, IReadOnlyList<WornItem> gadgets, IReadOnlyList<WornItem> perks)
    {
        var assets = World.Current.Assets;
        var first = assets.Get<StarterPerks>("starter_perks").Perks[hero.HeroClass].Select(static perk => new WornItem(perk)).ToArray();
        return new(
            gadgets.Count > 0 ? gadgets[0] : new(assets.Get<AbilityItemData>("grenade_default")),
            [.. perks.Concat(first.Skip(perks.Count)).Take(hero.PerkSlotsConfig.PerkData.Count)]);
    }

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

/// <summary>Something in one of a hero's places.</summary>
/// <param name="Own">The player's; none for what the class gives.</param>
public readonly record struct WornItem(AbilityItemData Item, InventoryItem? Own = null)
{
    public string Id => Own?.InventoryItemId!.Id ?? AssetIdUtils.FromCurrencyItemDataStringId(Item);
}
