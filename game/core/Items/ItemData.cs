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
    public ItemId ItemId { get; private set; } = null!;

    /// <summary>If 0, the integer id of <see cref="ItemId"/> is used.</summary>
    [Stored]
    private ulong tokenId;

    [Stored]
    public string NameLocalizationKey { get; private set; } = "";

    [Stored]
    public string DescriptionLocalizationKey { get; private set; } = "";

    [Stored]
    public Rarity Rarity { get; private set; }

    [Stored]
    public TokenFungibility TokenFungibility { get; private set; }

    /// <summary>The icon's name.</summary>
    [Stored]
    public string GameAsset { get; private set; } = "";

    [Stored]
    public bool IsWip { get; private set; }

    [Stored]
    public bool IsPreview { get; private set; }

    [Stored]
    public ItemCollection ItemCollection { get; private set; } = new();

    [Stored]
    public string LowResWebAssetPath { get; private set; } = "";

    [Stored]
    public string HighResWebAssetPath { get; private set; } = "";

    [Stored]
    public uint Generation { get; private set; }

    /// <summary>For a bundle in the shop: shows the quantity of its first item in place of its contents.</summary>
    [Stored]
    internal bool showFirstItemCount;

    public ulong TokenId => tokenId != 0 ? tokenId : ItemId.IntegerId;

    public virtual string Id => ItemId.Id;

    public virtual ItemId IdAsset => ItemId;

    public virtual BorvaneAsset Convert() => this.ToBorvaneAsset(populateItemData: true, populateAssetPath: true);
}

/// <summary>Which collection an item belongs to, and whether it is kept on a chain.</summary>
public sealed record ItemCollection
{
    public CollectionType CollectionType;
    public bool IsOnChain;
}

/// <summary>A quantity of an item: a cost, a requirement or a reward.</summary>
public readonly struct ItemQuantity(ItemData itemData, uint quantity)
{
    [Stored]
    private readonly ItemData itemData = itemData;

    [Stored]
    private readonly uint quantity = quantity;

    public ItemData ItemData => itemData;

    public uint Quantity => quantity;
}
