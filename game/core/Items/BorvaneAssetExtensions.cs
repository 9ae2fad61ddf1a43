using Borvane.Protocol.Assets;
using Google.Protobuf.WellKnownTypes;

namespace Borvane.Game.Core;

/// <summary>Grants items in a game without a backend.</summary>
public static class BorvaneAssetExtensions
{
    /// <summary>Creates the asset for a granted item. A non-fungible one gets a random token id.</summary>
    public static Asset GenerateEmbeddedAsset(this ItemData itemData, uint quantity)
    {
        var message = itemData.ToBorvaneAssetWithDynamicDataGenerated();
        return new Asset
        {
            AssetId = new AssetId
            {
                CollectionAddress = message.AssetCollection.CollectionType.ToOriginalName().ToLowerInvariant(),
                TokenId = message.AssetType == AssetType.NonFungible
                    ? (ulong)World.Current.Random.Range(0, int.MaxValue)
                    : itemData.TokenId,
                IsOnChain = message.AssetCollection.IsOnChain,
            },
            Quantity = quantity,
            Type = message.AssetType,
            Metadata = Any.Pack(message),
        };
    }
}
