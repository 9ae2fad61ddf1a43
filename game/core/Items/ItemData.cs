using Borvane.Protocol.Assets;

namespace Borvane.Game.Core;

/// <summary>Whether units of an item are alike.</summary>
public enum TokenFungibility
{
    /// <summary>Stacked and counted.</summary>
    Fungible = 0,

    /// <summary>Each unit is an item of its own.</summary>
    NonFungible = 1,
}

/// <summary>One kind of item that a player can own or be shown.</summary>
public abstract class ItemData : DataAsset, IProtoConvertible<BorvaneAsset>, IAssetIdProvider<ItemId, ItemRepository>
{
    [Stored]
    private ItemId itemId = null!;

    /// <summary>0 takes the integer id of <see cref="ItemId"/>.</summary>
    [Stored]
    private ulong tokenId;

    [Stored]
    private string nameLocalizationKey = "";

    [Stored]
    private string descriptionLocalizationKey = "";

    [Stored]
    private Rarity rarity;

    [Stored]
    private TokenFungibility tokenFungibility;

    [Stored]
    private string gameAsset = "";

    [Stored]
    private bool isWip;

    [Stored]
    private bool isPreview;

    [Stored]
    private ItemCollection itemCollection = new();

    [Stored]
    private string lowResWebAssetPath = "";

    [Stored]
    private string highResWebAssetPath = "";

    [Stored]
    private uint generation;

    /// <summary>For a bundle in the shop: shows how much it holds in place of its contents.</summary>
    [Stored]
    internal bool showFirstItemCount;

    public ItemId ItemId => itemId;

    public ulong TokenId => tokenId != 0 ? tokenId : itemId.IntegerId;

    public string NameLocalizationKey => nameLocalizationKey;

    public string DescriptionLocalizationKey => descriptionLocalizationKey;

    public Rarity Rarity => rarity;

    public TokenFungibility TokenFungibility => tokenFungibility;

    /// <summary>The icon's name.</summary>
    public string GameAsset => gameAsset;

    public bool IsWip => isWip;

    public bool IsPreview => isPreview;

    public ItemCollection ItemCollection => itemCollection;

    public string LowResWebAssetPath => lowResWebAssetPath;

    public string HighResWebAssetPath => highResWebAssetPath;

    public uint Generation => generation;

    public virtual string Id => itemId.Id;

    public virtual ItemId IdAsset => itemId;

    public virtual BorvaneAsset Convert() => this.ToBorvaneAsset(populateItemData: true, populateAssetPath: true);
}

/// <summary>Which collection an item belongs to, and whether it is kept on a chain.</summary>
public sealed record ItemCollection
{
    public CollectionType CollectionType;
    public bool IsOnChain;
}

/// <summary>So many of an item: a cost, a requirement, a reward.</summary>
public readonly struct ItemQuantity(ItemData itemData, uint quantity)
{
    [Stored]
    private readonly ItemData itemData = itemData;

    [Stored]
    private readonly uint quantity = quantity;

    public ItemData ItemData => itemData;

    public uint Quantity => quantity;
}
