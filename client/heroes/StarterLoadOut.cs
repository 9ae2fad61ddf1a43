using Borvane.Client.Services;
using Borvane.Game.Core;
using Borvane.Protocol.Matchmaking;
using Borvane.Protocol.PlayerData;
using PlayerProfile;

namespace Borvane.Client.Heroes;

/// <summary>Takes a hero into the next match, with what he wears.</summary>
public static class StarterLoadOut
{
    private static PlayerLoadOutSelectionModel Selection => ServiceLocator.Resolve<PlayerLoadOutSelectionModel>();

    /// <param name="hero">One whom the player owns; none takes nobody.</param>
    public static void Select(InventoryItem? hero)
    {
        if (hero is null)
            Selection.SetSelectedHero(null, null);
        else
            Select(hero, HeroLoadOut.Of(hero));
    }

    /// <summary>Lets the selected hero take along what he wears by now.</summary>
    public static void Renew()
    {
        var selected = Selection.SelectedHeroAssetId.Value;
        if (ServiceLocator.Resolve<IInventoryRepository>().Inventory.Value.FirstOrDefault(item => item.InventoryItemId!.Id == selected) is { } hero)
            Select(hero);
    }

    /// <summary>The same for somebody without an inventory, who trains.</summary>
    public static void Choose(CharacterItemData hero) => Select(
        new InventoryItemCharacter { CharacterItemData = hero, InventoryItemId = new() { CollectionAddress = "hero", TokenId = hero.TokenId } },
        HeroLoadOut.Of(hero, [], []));

    /// <summary>What is told of the player when a match is sought for him.</summary>
    public static PlayerLoadOutData Describe() => Selection.Describe(ServiceLocator.Resolve<IPlayerProfileRepository>().Profile.Value.PlayerName);

    private static void Select(InventoryItem hero, HeroLoadOut worn)
    {
        // What his class gives him is nowhere else.
        var known = Selection.AssetIdItemDataLookUp ??= [];
        var id = hero.InventoryItemId!.Id;
        known[id] = hero.ItemData!;
        foreach (var thing in worn.Perks.Prepend(worn.Gadget))
            known[thing.Id] = thing.Item;

        var equipment = new CharacterEquipment { CharacterAssetId = id, Gadgets = { worn.Gadget.Id }, Perks = { worn.Perks.Select(static perk => perk.Id) } };
        Selection.SetSelectedHero(hero, new() { Entries = { [id] = equipment } });
    }
}
