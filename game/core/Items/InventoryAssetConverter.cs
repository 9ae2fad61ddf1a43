using Borvane.Game.Abilities;
using Borvane.Protocol.Assets;
using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;

namespace Borvane.Game.Core;

/// <summary>Converts owned items to the backend's assets and back.</summary>
public static class InventoryAssetConverter
{
    public static Asset ToAsset(this InventoryItem inventoryItem) => inventoryItem.ToAsset((uint)inventoryItem.Quantity);

    /// <summary>Converts a quantity of an owned item.</summary>
    public static Asset ToAsset(this InventoryItem inventoryItem, uint quantity) => new()
    {
        AssetId = new AssetId
        {
            CollectionAddress = inventoryItem.InventoryItemId!.CollectionAddress!.ToLowerInvariant(),
            TokenId = inventoryItem.InventoryItemId.TokenId,
            IsOnChain = inventoryItem.ItemData!.ItemCollection.IsOnChain,
        },
        Quantity = quantity,
        Type = inventoryItem.TokenFungibility.ToAssetType(),
        Metadata = Any.Pack(inventoryItem.ItemData.ToBorvaneAsset(populateItemData: true, populateAssetPath: true)),
    };

    /// <summary>Converts a quantity of a fungible catalogue item.</summary>
    public static Asset ToAsset(this ItemData itemData, uint quantity)
    {
        if (itemData.TokenFungibility == TokenFungibility.NonFungible)
            throw new ArgumentException("Cannot convert non fungible item to asset");

        return new Asset
        {
            AssetId = new AssetId
            {
                // Upper case, unlike everywhere else.
                CollectionAddress = itemData.ItemCollection.CollectionType.ToOriginalName(),
                TokenId = itemData.TokenId,
                IsOnChain = itemData.ItemCollection.IsOnChain,
            },
            Quantity = quantity,
            Type = itemData.TokenFungibility.ToAssetType(),
            Metadata = Any.Pack(itemData.ToBorvaneAsset(populateItemData: true, populateAssetPath: true)),
        };
    }

    public static InventoryItem ToInventoryItem(this Asset asset, ItemData? itemData) =>
        ToInventoryItem(asset, itemData, asset.Metadata.Unpack<BorvaneAsset>());

    public static InventoryItem ToInventoryItem(this Asset asset, IItemRepository itemRepository)
    {
        var metadata = asset.Metadata.Unpack<BorvaneAsset>();
        itemRepository.TryGetValue(metadata.Id, out var itemData);
        return ToInventoryItem(asset, itemData, metadata);
    }

    /// <summary>
    /// Converts all items that a player owns. An asset that can't be read is logged and dropped; the others are kept.
    /// </summary>
    public static List<InventoryItem> ToInventoryItems(this IEnumerable<Asset> assets, IItemRepository itemRepository)
    {
        var items = new List<InventoryItem>();
        foreach (var asset in assets)
        {
            if (asset is not { AssetId: not null, Metadata: not null, Quantity: <= int.MaxValue })
            {
                Drop(asset, "it has no id, no description, or an impossible quantity");
                continue;
            }

            try
            {
                items.Add(asset.ToInventoryItem(itemRepository));
            }
            catch (Exception error) when (error is ArgumentException or InvalidProtocolBufferException)
            {
                Drop(asset, error.Message);
            }
        }

        return items;
    }

    public static InventoryItem ToInventoryItem(this ItemData itemData, IItemRepository itemRepository, uint quantity) =>
        itemData.ToAsset(quantity).ToInventoryItem(itemRepository);

    private static void Drop(Asset? asset, string reason) =>
        World.Current.Log.Warning($"Ignored the owned item '{AssetIdUtils.ToStringId(asset?.AssetId)}': {reason}");

    private static InventoryItem ToInventoryItem(Asset asset, ItemData? itemData, BorvaneAsset metadata)
    {
        InventoryItem item = itemData switch
        {
            AbilityItemData ability => new InventoryItemAbility { AbilityItemData = ability },
            BlueprintData blueprint => new InventoryItemBluePrint { BlueprintData = blueprint },
            CharacterItemData character => ToCharacter(character, metadata.Character?.CharacterDynamicData),
            RangeDropTable table => new InventoryItemDropTable { RangeDropTable = table },
            PartsData part => new InventoryItemParts { PartsData = part },
            StatsDistributionTable table => new InventoryItemStatsDistributionTable { StatsDistributionTable = table },
            _ => throw new ArgumentOutOfRangeException(nameof(itemData), itemData, $"The catalogue has no item '{metadata.Id}'."),
        };

        item.InventoryItemId = new InventoryItemId
        {
            CollectionAddress = asset.AssetId.CollectionAddress.ToLowerInvariant(),
            TokenId = asset.AssetId.TokenId,
        };
        item.Quantity = (int)asset.Quantity;
        item.TokenFungibility = asset.Type.ToTokenFungibility();
        return item;
    }

    private static InventoryItemCharacter ToCharacter(CharacterItemData character, CharacterDynamicData? rolled) => new()
    {
        CharacterItemData = character,
        DynamicAttributes = rolled?.StatValues.Select(ToAttributeValue).ToArray(),
        HeroAbilityId = rolled?.HeroAbilityId,
        SupportAbilityId = rolled?.SupportAbilityId,
    };

    private static AttributeValue ToAttributeValue(CharacterStatValue stat)
    {
        // Found by name among all assets, as the lobby reads stats before the registry of networked assets is loaded.
        World.Current.Assets.TryGet<AttributeScriptableObject>(stat.Name, out var attribute);
        return new AttributeValue { Attribute = attribute, BaseValue = stat.Value };
    }
}
