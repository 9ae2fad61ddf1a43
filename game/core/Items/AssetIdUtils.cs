using System.Globalization;
using Borvane.Protocol.Assets;

namespace Borvane.Game.Core;

/// <summary>The text form of an owned item's id, such as "hero/12".</summary>
public static class AssetIdUtils
{
    public const char SEPARATOR = '/';

    /// <summary>The id of no item. It is shared, so it must not be changed.</summary>
    public static readonly AssetId EmptyInstance = new();

    public static string ToStringId(InventoryItemId? inventoryItemId) =>
        inventoryItemId is null ? "" : Join(inventoryItemId.CollectionAddress, inventoryItemId.TokenId);

    public static string ToStringId(AssetId? assetId) =>
        assetId is null || assetId.Equals(EmptyInstance) ? "" : Join(assetId.CollectionAddress, assetId.TokenId);

    /// <summary>Parses the text form of an id. Returns <see cref="EmptyInstance"/> if the text is not an id.</summary>
    public static AssetId FromStringId(string? id, bool isOnChain)
    {
        if (id?.Split(SEPARATOR) is not [var address, var number]
            || !ulong.TryParse(number, NumberStyles.Integer, CultureInfo.InvariantCulture, out var tokenId))
            return EmptyInstance;

        return new AssetId { CollectionAddress = address.ToLowerInvariant(), TokenId = tokenId, IsOnChain = isOnChain };
    }

    public static bool IsOfCurrencyItemData(AssetId assetId, ItemData itemData) =>
        assetId.CollectionAddress == "currency"
        && itemData.ItemCollection.CollectionType == CollectionType.Currency
        && itemData.TokenId == assetId.TokenId;

    public static string FromCurrencyItemDataStringId(ItemData itemData) =>
        $"{itemData.ItemCollection.CollectionType.ToOriginalName().ToLowerInvariant()}{SEPARATOR}{itemData.TokenId}";

    private static string Join(string? address, ulong tokenId) =>
        $"{address}{SEPARATOR}{tokenId}".Trim().ToLowerInvariant();
}
