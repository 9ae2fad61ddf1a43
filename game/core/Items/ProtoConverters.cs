using Borvane.Protocol.Assets;
using Proto = Borvane.Protocol.Assets;

namespace Borvane.Game.Core;

/// <summary>Converts rarities between game and backend.</summary>
public static class RarityConverter
{
    public static Rarity ToRarity(this Proto.Rarity rarity) =>
        Enum.IsDefined(rarity) ? (Rarity)rarity : throw new ArgumentOutOfRangeException(nameof(rarity), rarity, "Unknown rarity.");

    public static Proto.Rarity ToProtoRarity(this Rarity rarity) =>
        Enum.IsDefined(rarity) ? (Proto.Rarity)rarity : throw new ArgumentOutOfRangeException(nameof(rarity), rarity, "Unknown rarity.");
}

/// <summary>Converts between the game's fungibility and the backend's asset type.</summary>
public static class TokenStandardConverter
{
    public static AssetType ToAssetType(this TokenFungibility tokenFungibility) => tokenFungibility switch
    {
        TokenFungibility.Fungible => AssetType.Fungible,
        TokenFungibility.NonFungible => AssetType.NonFungible,
        _ => AssetType.UnknownAsset,
    };

    public static TokenFungibility ToTokenFungibility(this AssetType assetType) => assetType switch
    {
        AssetType.Fungible => TokenFungibility.Fungible,
        AssetType.NonFungible or AssetType.UnknownAsset => TokenFungibility.NonFungible,
        _ => throw new ArgumentOutOfRangeException(nameof(assetType), assetType, "Unknown type of asset."),
    };
}

/// <summary>Converts collections between game and backend.</summary>
public static class ItemAssetCollectionConverter
{
    public static AssetCollection ToAssetCollection(this ItemCollection collection) =>
        new() { CollectionType = collection.CollectionType, IsOnChain = collection.IsOnChain };

    public static ItemCollection ToItemCollection(this AssetCollection collection) =>
        new() { CollectionType = collection.CollectionType, IsOnChain = collection.IsOnChain };
}
