using Borvane.Client.Progression;
using Borvane.Client.Services;
using Borvane.Game.Core;
using Borvane.Protocol.PlayerData;

namespace Borvane.Client.Heroes;

/// <summary>What a hero takes along as long as he was given nothing of the kind: the perks of his class, and a grenade.</summary>
public static class StarterLoadOut
{
    private const string Gadget = "gadget/0";

    private static AbilityItemData Grenade => World.Current.Assets.Get<AbilityItemData>("grenade_default");

    public static IReadOnlyList<AbilityItemData> PerksOf(CharacterItemData hero) =>
        World.Current.Assets.Get<StarterPerks>("starter_perks").Perks[hero.HeroClass];

    /// <summary>Takes an owned hero into the next match, with what he wears.</summary>
    public static void Select(InventoryItem? hero) => ServiceLocator.Resolve<PlayerLoadOutSelectionModel>().SetSelectedHero(
        hero, hero is null ? null : new() { Entries = { [hero.InventoryItemId!.Id] = Equip(hero) } });

    /// <summary>Lets the selected hero take along what he wears by now.</summary>
    public static void Renew()
    {
        var selected = ServiceLocator.Resolve<PlayerLoadOutSelectionModel>().SelectedHeroAssetId.Value;
        if (ServiceLocator.Resolve<IInventoryRepository>().Inventory.Value.FirstOrDefault(item => item.InventoryItemId!.Id == selected) is { } hero)
            Select(hero);
    }

    /// <summary>The same for somebody without an inventory, who trains.</summary>
    public static void Choose(CharacterItemData hero)
    {
        var own = new InventoryItemCharacter { CharacterItemData = hero, InventoryItemId = new() { CollectionAddress = "hero", TokenId = hero.TokenId } };
        var id = own.InventoryItemId.Id;
        var owned = new Dictionary<string, ItemData> { [id] = hero, [Gadget] = Grenade };
        var equipment = new CharacterEquipment { Gadgets = { Gadget } };
        foreach (var perk in PerksOf(hero))
        {
            var perkId = $"perk/{perk.TokenId}";
            owned[perkId] = perk;
            equipment.Perks.Add(perkId);
        }

        var selection = ServiceLocator.Resolve<PlayerLoadOutSelectionModel>();
        selection.AssetIdItemDataLookUp = owned;
        selection.SetSelectedHero(own, new() { Entries = { [id] = equipment } });
    }

    /// <summary>What he was given, and what heroes begin with in place of what he was not, as far as the player owns it.</summary>
    private static CharacterEquipment Equip(InventoryItem hero)
    {
        var id = hero.InventoryItemId!.Id;
        var worn = ServiceLocator.Resolve<IPlayerSessionModel>().GetCharacterEquipment(id) ?? new() { CharacterAssetId = id };
        if (worn.Gadgets.Count == 0)
            worn.Gadgets.Add(Owned([Grenade]));

        if (worn.Perks.Count == 0)
            worn.Perks.Add(Owned(PerksOf((CharacterItemData)hero.ItemData!)));

        return worn;
    }

    private static IEnumerable<string> Owned(IEnumerable<ItemData> items)
    {
        var inventory = ServiceLocator.Resolve<IInventoryRepository>();
        return items.Select(item => inventory.FindByItemId(item.Id)?.InventoryItemId?.Id).OfType<string>();
    }
}
