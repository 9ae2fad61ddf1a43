using Borvane.Client.Inventory;
using Borvane.Game.Core;

namespace Borvane.Client.Progression;

/// <summary>A reward on a path.</summary>
public sealed class PathRewardItemViewModel : InventoryItemViewModel
{
    private readonly ReactiveProperty<PathRewardEntryStatus> status = new();
    private readonly ReactiveProperty<bool> isFirstClaimable = new();
    private readonly ReactiveProperty<bool> isNextReward = new();

    public IReadOnlyReactiveProperty<PathRewardEntryStatus> Status => status;

    /// <summary>Whether it is the first on its track that can be claimed.</summary>
    public IReadOnlyReactiveProperty<bool> IsFirstClaimable => isFirstClaimable;

    /// <summary>Whether the player gets it with the next level.</summary>
    public IReadOnlyReactiveProperty<bool> IsNextReward => isNextReward;

    public PathRewardQuantity ItemRewardQuantity { get; private set; }

    public void SetItem(
        InventoryItem? item,
        in PathRewardQuantity reward,
        QuantityFormat quantityFormat,
        uint targetQuantity,
        IItemRarityClientRepository rarityRepository,
        PathRewardEntryStatus rewardStatus,
        bool isFirstToClaim,
        bool isNext)
    {
        SetItem(item, reward.ItemData, quantityFormat, reward.Quantity, targetQuantity, percentage: 0, rarityRepository);
        status.Value = rewardStatus;
        isFirstClaimable.Value = isFirstToClaim;
        isNextReward.Value = isNext;
        ItemRewardQuantity = reward;
    }

    /// <summary>Locks the reward, unless it is claimed already.</summary>
    public void Lock()
    {
        if (status.Value == PathRewardEntryStatus.Claimable)
            status.Value = PathRewardEntryStatus.Locked;
    }
}
