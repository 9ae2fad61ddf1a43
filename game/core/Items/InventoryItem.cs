using Borvane.Game.Abilities;

namespace Borvane.Game.Core;

/// <summary>Which item a player owns: its collection and its number there.</summary>
public record InventoryItemId
{
    public string? CollectionAddress { get; set; }

    public ulong TokenId { get; set; }

    public string Id => AssetIdUtils.ToStringId(this);
}

/// <summary>An item that a player owns.</summary>
public abstract record InventoryItem
{
    public InventoryItemId? InventoryItemId { get; set; }

    public int Quantity { get; set; }

    public TokenFungibility TokenFungibility { get; set; }

    /// <summary>The item's entry in the catalogue.</summary>
    public abstract ItemData? ItemData { get; }

    public bool IsEquipped { get; set; }

    /// <summary>The hero that it is equipped on.</summary>
    public string? HostId { get; set; }
}

public sealed record InventoryItemAbility : InventoryItem
{
    public AbilityItemData? AbilityItemData { get; set; }

    public override ItemData? ItemData => AbilityItemData;
}

public sealed record InventoryItemBluePrint : InventoryItem
{
    public BlueprintData? BlueprintData { get; set; }

    public override ItemData? ItemData => BlueprintData;
}

public sealed record InventoryItemCharacter : InventoryItem
{
    public CharacterItemData? CharacterItemData { get; set; }

    /// <summary>The hero's rolled stats.</summary>
    public AttributeValue[]? DynamicAttributes { get; set; }

    public string? HeroAbilityId { get; set; }

    public string? SupportAbilityId { get; set; }

    public override ItemData? ItemData => CharacterItemData;
}

public sealed record InventoryItemDropTable : InventoryItem
{
    public RangeDropTable? RangeDropTable { get; set; }

    public override ItemData? ItemData => RangeDropTable;
}

public sealed record InventoryItemParts : InventoryItem
{
    public PartsData? PartsData { get; set; }

    public override ItemData? ItemData => PartsData;
}

public sealed record InventoryItemStatsDistributionTable : InventoryItem
{
    public StatsDistributionTable? StatsDistributionTable { get; set; }

    public override ItemData? ItemData => StatsDistributionTable;
}
