using Borvane.Client.Services;
using Borvane.Game.Core;
using Borvane.Protocol.Matchmaking;
using Borvane.Protocol.PlayerData;
using PlayerProfile;

namespace Borvane.Client.Heroes;

/// <summary>Selects a hero for the next match, with its equipment.</summary>
public static class StarterLoadOut
{
    private static PlayerLoadOutSelectionModel Selection => ServiceLocator.Resolve<PlayerLoadOutSelectionModel>();

    /// <param name="hero">A hero that the player owns; null selects none.</param>
    public static void Select(InventoryItem? hero)
    {
        if (hero is null)
            Selection.SetSelectedHero(null, null);
        else
            Select(hero, HeroLoadOut.Of(hero));
    }

    /// <summary>Updates the equipment of the selected hero.</summary>
    public static void Renew()
    {
        var selected = Selection.SelectedHeroAssetId.Value;
        if (ServiceLocator.Resolve<IInventoryRepository>().Inventory.Value.FirstOrDefault(item => item.InventoryItemId!.Id == selected) is { } hero)
            Select(hero);
    }

    /// <summary>Selects a hero for the training, where there is no inventory.</summary>
    public static void Choose(CharacterItemData hero) => Select(
        new InventoryItemCharacter { CharacterItemData = hero, InventoryItemId = new() { CollectionAddress = "hero", TokenId = hero.TokenId } },
        HeroLoadOut.Of(hero, [], []));

    /// <summary>The player's data that is sent with the request for a match.</summary>
    public static PlayerLoadOutData Describe() => Selection.Describe(ServiceLocator.Resolve<IPlayerProfileRepository>().Profile.Value.PlayerName);

    private static void Select(InventoryItem hero, HeroLoadOut worn)
    {
        // The defaults of the class are not in the inventory, so they are added to the look-up here.
        var known = Selection.AssetIdItemDataLookUp ??= [];
        var id = hero.InventoryItemId!.Id;
        known[id] = hero.ItemData!;
        foreach (var thing in worn.Perks.Prepend(worn.Gadget))
            known[thing.Id] = thing.Item;

        var equipment = new CharacterEquipment { CharacterAssetId = id, Gadgets = { worn.Gadget.Id }, Perks = { worn.Perks.Select(static perk => perk.Id) } };
        Selection.SetSelectedHero(hero, new() { Entries = { [id] = equipment } });
    }
}
