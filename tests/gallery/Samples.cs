using Borvane.Client.Ui.Pictures;
using Borvane.Engine;
using Borvane.Game.Core;

namespace Borvane.Tests.Gallery;

/// <summary>Sample items for the screens of the gallery.</summary>
internal static class Samples
{
    public static ItemData Item(string id) => World.Current.Assets.All<ItemData>().First(item => item.Id == "id_item_" + id);

    public static ScreenPicture Picture(string id) => ItemPictures.Find(Item(id))!;

    /// <summary>Returns owned items in the given quantities.</summary>
    public static InventoryItem[] Own(params IEnumerable<(string Id, int Quantity)> items) =>
        [.. items.Select(each => Item(each.Id).ToInventoryItem(Catalogue, (uint)each.Quantity))];

    private static ItemRepository Catalogue => World.Current.Assets.All<ItemRepository>().Single();
}
