using Borvane.Game.Core;
using Borvane.Protocol.Progression;

namespace Borvane.Client.Services.Offline;

/// <summary>Grants the rewards along a path of levels. The first one is for level 1.</summary>
public static class PathRewardUtility
{
    private const double NETWORK_DELAY = 0.2;

    /// <param name="claimedIndexes">Gets the index of the reward once that is granted.</param>
    /// <param name="pathRewardData">Null for a path that doesn't exist.</param>
    public static IObservable<ClaimRewardResponse> ClaimPathRewards(
        uint pathLevel, uint rewardIndex, IList<uint> claimedIndexes, IReadOnlyList<PathRewardQuantity>? pathRewardData)
    {
        if (pathRewardData is null)
            return Refuse(ClaimRewardStatus.InvalidPathRewardsId);

        if (rewardIndex >= pathRewardData.Count)
            return Refuse(ClaimRewardStatus.InvalidRewardIndex);

        if (claimedIndexes.Contains(rewardIndex))
            return Refuse(ClaimRewardStatus.AlreadyClaimed);

        if (rewardIndex >= pathLevel)
            return Refuse(ClaimRewardStatus.InsufficientRequirements);

        var reward = pathRewardData[(int)rewardIndex];
        var asset = reward.ItemData.GenerateEmbeddedAsset(reward.Quantity);
        return World.Current.After(NETWORK_DELAY).Select(_ =>
        {
            // The reward may have been claimed twice within the delay.
            if (claimedIndexes.Contains(rewardIndex))
                return new ClaimRewardResponse { Status = ClaimRewardStatus.AlreadyClaimed };

            claimedIndexes.Add(rewardIndex);
            return new ClaimRewardResponse { RewardItems = { asset }, ClaimedIndexes = { claimedIndexes } };
        });
    }

    /// <summary>The same, but also puts the reward into the inventory.</summary>
    public static IObservable<ClaimRewardResponse> ClaimPathRewardAndAddToInventory(
        IInventoryRepository inventoryStore,
        IItemRepository itemCatalogue,
        uint pathLevel,
        uint rewardIndex,
        IList<uint> claimedIndexes,
        IReadOnlyList<PathRewardQuantity>? pathRewardData) =>
        ClaimPathRewards(pathLevel, rewardIndex, claimedIndexes, pathRewardData).Do(reply =>
        {
            if (reply.Status == ClaimRewardStatus.Success)
                inventoryStore.AddItems(reply.RewardItems.ToInventoryItems(itemCatalogue), notify: true);
        });

    private static IObservable<ClaimRewardResponse> Refuse(ClaimRewardStatus status) => Observable.Return(new ClaimRewardResponse { Status = status });
}
