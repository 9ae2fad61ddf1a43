using Borvane.Client.Progression;
using Borvane.Client.Services;
using Borvane.Game.Core;
using Borvane.Protocol.PlayerData;

namespace Borvane.Client.Lobby;

/// <summary>What heroes take along as long as none of them was given anything: the perks of their class, and a grenade.</summary>
public static class StarterLoadOut
{
    private const string Gadget = "gadget/0";

    private static AbilityItemData Grenade => World.Current.Assets.Get<AbilityItemData>("grenade_default");

    public static IReadOnlyList<AbilityItemData> PerksOf(CharacterItemData hero) =>
        World.Current.Assets.Get<StarterPerks>("starter_perks").Perks[hero.HeroClass];

    /// <summary>Takes an owned hero into the next match, with what he wears.</summary>
    public static void Select(InventoryItem? hero)
    {
        var worn = ServiceLocator.Resolve<IPlayerSessionModel>().GetAllCharactersEquipment();
        var isNew = worn?.Entries.Values.Any(each => each.Gadgets.Count + each.Perks.Count > 0) != true;
        ServiceLocator.Resolve<PlayerLoadOutSelectionModel>().SetSelectedHero(
            hero, isNew && hero is not null ? Make(hero, ServiceLocator.Resolve<IInventoryRepository>()) : worn);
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

    /// <summary>As far as the player owns it.</summary>
    private static AllCharactersEquipment Make(InventoryItem hero, IInventoryRepository inventory)
    {
        var id = hero.InventoryItemId!.Id;
        var worn = new CharacterEquipment { CharacterAssetId = id, Gadgets = { Owned([Grenade]) }, Perks = { Owned(PerksOf((CharacterItemData)hero.ItemData!)) } };
        return new() { Entries = { [id] = worn } };

        IEnumerable<string> Owned(IEnumerable<ItemData> items) =>
            items.Select(item => inventory.FindByItemId(item.Id)?.InventoryItemId?.Id).OfType<string>();
    }
}
