using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>An item of a player, described for analytics. If the catalogue doesn't have it, only its ids are set.</summary>
public class AnalyticsItem
{
    public AnalyticsItem(string? assetId, string? itemId)
    {
        AssetId = assetId;
        ItemId = itemId;
        if (itemId is null || !ServiceLocator.TryResolve<IItemRepository>(out var items) || !items.TryGetValue(itemId, out var item))
            return;

        Item = item;
        IsOnChain = item.ItemCollection.IsOnChain;
        AssetType = $"{item.TokenFungibility.ToAssetType()}";
        BorvaneAssetType = item.GetBorvaneAssetType();
        Rarity = $"{item.Rarity}";
        Level = item is AbilityItemData ability ? (int)ability.AbilityLevel : 0;
    }

    public string? AssetId { get; }

    public string? ItemId { get; }

    public bool IsOnChain { get; }

    public string? AssetType { get; }

    public string? BorvaneAssetType { get; }

    public string? Rarity { get; }

    public int Level { get; }

    protected ItemData? Item { get; }
}

/// <summary>The hero that a player chose.</summary>
public sealed class AnalyticsCharacter : AnalyticsItem
{
    public AnalyticsCharacter(string? assetId, string? itemId)
        : base(assetId, itemId) => HeroClass = Item is CharacterItemData hero ? $"{hero.HeroClass}" : null;

    public string? HeroClass { get; }
}

/// <summary>A perk, and how many slots hold it.</summary>
public sealed class AnalyticsEquipment(string? assetId, string? itemId, int count) : AnalyticsItem(assetId, itemId)
{
    public int Count { get; } = count;
}
