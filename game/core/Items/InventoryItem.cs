using Borvane.Game.Abilities;

namespace Borvane.Game.Core;

/// <summary>Identifies an owned item by its collection and its number there.</summary>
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

/// <summary>An owned gadget, perk, hero ability or support ability.</summary>
public sealed record InventoryItemAbility : InventoryItem
{
    public AbilityItemData? AbilityItemData { get; set; }

    public override ItemData? ItemData => AbilityItemData;
}

/// <summary>An owned recipe or crate.</summary>
public sealed record InventoryItemBluePrint : InventoryItem
{
    public BlueprintData? BlueprintData { get; set; }

    public override ItemData? ItemData => BlueprintData;
}

/// <summary>An owned hero, with what was rolled for it.</summary>
public sealed record InventoryItemCharacter : InventoryItem
{
    public CharacterItemData? CharacterItemData { get; set; }

    /// <summary>The hero's rolled stats.</summary>
    public AttributeValue[]? DynamicAttributes { get; set; }

    public string? HeroAbilityId { get; set; }

    public string? SupportAbilityId { get; set; }

    public override ItemData? ItemData => CharacterItemData;
}

/// <summary>An owned table of random rewards.</summary>
public sealed record InventoryItemDropTable : InventoryItem
{
    public RangeDropTable? RangeDropTable { get; set; }

    public override ItemData? ItemData => RangeDropTable;
}

/// <summary>Owned parts, or currency.</summary>
public sealed record InventoryItemParts : InventoryItem
{
    public PartsData? PartsData { get; set; }

    public override ItemData? ItemData => PartsData;
}

/// <summary>An owned table of hero stats.</summary>
public sealed record InventoryItemStatsDistributionTable : InventoryItem
{
    public StatsDistributionTable? StatsDistributionTable { get; set; }

    public override ItemData? ItemData => StatsDistributionTable;
}
