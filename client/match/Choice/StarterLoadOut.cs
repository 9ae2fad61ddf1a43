using Borvane.Game.Core;
using Borvane.Protocol.PlayerData;

namespace Borvane.Client.Match.Choice;

/// <summary>What somebody without an inventory takes into the match: one of the heroes with whom all begin, his perks, and a grenade.</summary>
public static class StarterLoadOut
{
    private const string Gadget = "gadget/0";

    public static IReadOnlyList<AbilityItemData> PerksOf(CharacterItemData hero) =>
        World.Current.Assets.Get<StarterPerks>("starter_perks").Perks[hero.HeroClass];

    public static void Choose(CharacterItemData hero)
    {
        var own = new InventoryItemCharacter { CharacterItemData = hero, InventoryItemId = new() { CollectionAddress = "hero", TokenId = hero.TokenId } };
        var id = own.InventoryItemId.Id;
        var owned = new Dictionary<string, ItemData> { [id] = hero, [Gadget] = World.Current.Assets.Get<AbilityItemData>("grenade_default") };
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
