using Proto = Borvane.Protocol.Progression;

namespace Borvane.Game.Core;

/// <summary>A row of rewards, one for each level.</summary>
public sealed class PathRewards : DataAsset, IProtoConvertible<Proto.PathRewards>, IAssetIdProvider<PathRewardsId, PathRewardsRepository>
{
    public PathRewardsId PathRewardsId = null!;
    public List<PathRewardQuantity> PathRewardList = [];

    public string Id => PathRewardsId.Id;

    public PathRewardsId IdAsset => PathRewardsId;

    public Proto.PathRewards Convert() => new()
    {
        Id = Id,
        Rewards = { PathRewardList.Select(reward => reward.ItemQuantity.ToBorvaneAssetWithQuantity(populateItemData: true)) },
    };
}

/// <summary>One level's reward.</summary>
public struct PathRewardQuantity
{
    [Stored]
    private ItemQuantity itemQuantity;

    [Stored]
    private string? gameAsset;

    public readonly ItemQuantity ItemQuantity => itemQuantity;

    public readonly ItemData ItemData => itemQuantity.ItemData;

    public readonly uint Quantity => itemQuantity.Quantity;

    /// <summary>The icon's name: the reward's own, or the item's if it has none.</summary>
    public readonly string? GameAsset => gameAsset ?? ItemData.GameAsset;
}

/// <summary>Every reward path by its id.</summary>
public interface IPathRewardsRepository : IReadOnlyDictionary<string, PathRewards>;

/// <inheritdoc cref="IPathRewardsRepository"/>
public sealed class PathRewardsRepository : IdRepository<PathRewards>, IPathRewardsRepository
{
    protected override void InitDictionary() => dictionary = items.ToDictionary(path => path.Id);
}
