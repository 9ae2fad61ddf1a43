using Borvane.Protocol.Assets;

namespace Borvane.Game.Core;

/// <summary>The catalogue: every item by its id.</summary>
public interface IItemRepository : IReadOnlyDictionary<string, ItemData>
{
    /// <summary>The blueprint that crafts shells, whose price follows demand.</summary>
    ItemId ShellBlueprintId { get; }

    /// <summary>The item that buying the season pass grants.</summary>
    ItemData SeasonPassTicketItemData { get; }

    RangeDropTable DailyRewardDropTable { get; }

    /// <summary>Finds the item with an asset id, or null if it isn't in the catalogue.</summary>
    ItemData? FindByAssetId(AssetId assetId);
}

/// <inheritdoc cref="IItemRepository"/>
public sealed class ItemRepository : IdRepository<ItemData>, IItemRepository
{
    [Stored]
    public ItemId ShellBlueprintId { get; private set; } = null!;

    [Stored]
    public ItemData SeasonPassTicketItemData { get; private set; } = null!;

    [Stored]
    public RangeDropTable DailyRewardDropTable { get; private set; } = null!;

    // Compares the enum member's name, not the name in the schema: a supply crate is "supplycrate".
    public ItemData? FindByAssetId(AssetId assetId) =>
        Array.Find(items, item =>
            item.TokenId == assetId.TokenId
            && item.ItemCollection.CollectionType.ToString().ToLowerInvariant() == assetId.CollectionAddress);

    protected override void InitDictionary() => dictionary = items.ToDictionary(item => item.Id);
}
