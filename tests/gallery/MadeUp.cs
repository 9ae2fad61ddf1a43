using Borvane.Client.Inventory;
using Borvane.Client.Match.Texts;
using Borvane.Client.Progression;
using Borvane.Client.Services;
using Borvane.Client.Ui.Pictures;
using Borvane.Engine;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using WQZ;

namespace Borvane.Tests.Gallery;

/// <summary>What a player could own, for screens that are looked at alone.</summary>
internal static class MadeUp
{
    public static ItemData Item(string id) => World.Current.Assets.All<ItemData>().First(item => item.Id == "id_item_" + id);

    public static ScreenPicture Picture(string id) => ItemPictures.Find(Item(id))!;

    /// <summary>So much of each, as a player owns it.</summary>
    public static InventoryItem[] Own(params IEnumerable<(string Id, int Quantity)> items) =>
        [.. items.Select(each => Item(each.Id).ToInventoryItem(Catalogue, (uint)each.Quantity))];

    /// <summary>What the program registers for its item screens, with these things in the player's bag.</summary>
    public static void Register(params IEnumerable<InventoryItem> owned)
    {
        var assets = World.Current.Assets;
        ServiceLocator.Register<IItemRepository>(Catalogue);
        ServiceLocator.Register<IItemRarityClientRepository>(assets.All<ItemRarityClientRepository>().Single());
        ServiceLocator.Register<IItemClientRepository>(assets.All<ItemClientRepository>().Single());
        ServiceLocator.Register<IAbilityUiRepository>(assets.Get<AbilityUiRepository>("ability_texts"));
        ServiceLocator.Register<IPerkRepository>(assets.All<PerkRepository>().Single());
        ServiceLocator.Register(new ObjectPool<InventoryItemViewModel>(() => new()));
        ServiceLocator.Register<ISaveService>(new SaveService());
        var bag = new InventoryRepository(new PlayerSessionModel());
        bag.SetRepository(owned);
        ServiceLocator.Register<IInventoryRepository>(bag);
    }

    private static ItemRepository Catalogue => World.Current.Assets.All<ItemRepository>().Single();
}
