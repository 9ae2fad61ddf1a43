using Borvane.Game.Core;
using Borvane.Protocol.PlayerData;

namespace Borvane.Client.Match.Choice;

/// <summary>What somebody without an inventory takes into the match: one of the heroes with whom all begin, and a grenade.</summary>
public static class StarterLoadOut
{
    private const string Gadget = "gadget/0";

    public static void Choose(CharacterItemData hero)
    {
        var own = new InventoryItemCharacter { CharacterItemData = hero, InventoryItemId = new() { CollectionAddress = "hero", TokenId = hero.TokenId } };
        var id = own.InventoryItemId.Id;
        var selection = ServiceLocator.Resolve<PlayerLoadOutSelectionModel>();
        selection.AssetIdItemDataLookUp = new() { [id] = hero, [Gadget] = World.Current.Assets.Get<AbilityItemData>("grenade_default") };
        selection.SetSelectedHero(own, new() { Entries = { [id] = new CharacterEquipment { Gadgets = { Gadget } } } });
    }
}
