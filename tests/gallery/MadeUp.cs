using Borvane.Client.Ui.Pictures;
using Borvane.Engine;
using Borvane.Game.Core;

namespace Borvane.Tests.Gallery;

/// <summary>What a player could own, for screens that are looked at alone.</summary>
internal static class MadeUp
{
    public static ItemData Item(string id) => World.Current.Assets.All<ItemData>().First(item => item.Id == "id_item_" + id);

    public static ScreenPicture Picture(string id) => ItemPictures.Find(Item(id))!;

    /// <summary>So much of each, as a player owns it.</summary>
    public static InventoryItem[] Own(params IEnumerable<(string Id, int Quantity)> items) =>
        [.. items.Select(each => Item(each.Id).ToInventoryItem(Catalogue, (uint)each.Quantity))];

    private static ItemRepository Catalogue => World.Current.Assets.All<ItemRepository>().Single();
}
