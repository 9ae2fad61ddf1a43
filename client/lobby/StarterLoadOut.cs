using Borvane.Client.Services;
using Borvane.Game.Core;
using Borvane.Protocol.PlayerData;

namespace Borvane.Client.Lobby;

/// <summary>What a hero takes along who wears nothing yet: the perks of his class, and a grenade.</summary>
public static class StarterLoadOut
{
    private const string Gadget = "gadget/0";

    private static AbilityItemData Grenade => World.Current.Assets.Get<AbilityItemData>("grenade_default");

    public static IReadOnlyList<AbilityItemData> PerksOf(CharacterItemData hero) =>
        World.Current.Assets.Get<StarterPerks>("starter_perks").Perks[hero.HeroClass];

    /// <summary>Fills what an owned hero lacks with what the player owns.</summary>
    public static AllCharactersEquipment Complete(AllCharactersEquipment? worn, InventoryItem hero, IInventoryRepository inventory)
    {
        var all = worn?.Clone() ?? new();
        var id = hero.InventoryItemId!.Id;
        if (!all.Entries.TryGetValue(id, out var equipment))
            all.Entries[id] = equipment = new() { CharacterAssetId = id };

        if (equipment.Gadgets.Count == 0)
            equipment.Gadgets.Add(Owned([Grenade]));

        if (equipment.Perks.Count == 0)
            equipment.Perks.Add(Owned(PerksOf((CharacterItemData)hero.ItemData!)));

        return all;

        IEnumerable<string> Owned(IEnumerable<ItemData> items) =>
            items.Select(item => inventory.FindByItemId(item.Id)?.InventoryItemId?.Id).OfType<string>();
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
}
