using Borvane.Client.Inventory;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Progression;
using static Borvane.Client.Inventory.InventoryItemViewModel;

namespace Borvane.Client.Progression;

/// <summary>A level on a path: its reward on each track, and how the player claims it.</summary>
public abstract class PathRewardEntryViewModel : IEntryViewModel
{
    private readonly ReactiveProperty<uint> entryIndex = new();
    private readonly ReactiveProperty<uint> entryLevel = new();
    private readonly ReactiveProperty<PathRewardItemViewModel[]?> rewardTracks = new();
    private readonly ReactiveProperty<IPathRewardProgressionViewModel?> pathRewardProgressionViewModel = new();
    private IItemRarityClientRepository itemRarityClientRepository = null!;
    private Navigator navigator = null!;

    /// <summary>Its index on the path: 0 is level 1.</summary>
    public IReadOnlyReactiveProperty<uint> EntryIndex => entryIndex;

    /// <summary>The player's level.</summary>
    public IReadOnlyReactiveProperty<uint> EntryLevel => entryLevel;

    /// <summary>Its rewards, by track.</summary>
    public IReadOnlyReactiveProperty<PathRewardItemViewModel[]?> RewardTracks => rewardTracks;

    public IReadOnlyReactiveProperty<IPathRewardProgressionViewModel?> PathRewardProgressionViewModel => pathRewardProgressionViewModel;

    public void Init(IPathRewardProgressionViewModel panel)
    {
        Init();
        itemRarityClientRepository = ServiceLocator.Resolve<IItemRarityClientRepository>();
        pathRewardProgressionViewModel.Value = panel;
    }

    /// <param name="disposables">Disposed when the entry is returned to its pool.</param>
    /// <param name="progress">The player's progress from the previous level to this one: 0 to 1.</param>
    public virtual void SetProgress(
        Navigator popupNavigator, CompositeDisposable disposables, uint index, uint level, float progress, IReadOnlyList<TrackRewardData> trackList)
    {
        navigator = popupNavigator;
        entryIndex.Value = index;
        entryLevel.Value = level;
        SetCurrentProgress(progress);
        var items = rewardTracks.Value ?? [];
        Array.Resize(ref items, trackList.Count);
        for (var i = 0; i < items.Length; i++)
        {
            var track = i;
            var reward = trackList[i];
            var status = reward.StatusOf(index, level);
            items[i] ??= new();
            items[i].SetItem(
                null,
                reward.Item,
                QuantityFormat.XPrefix,
                targetQuantity: 0,
                itemRarityClientRepository,
                status,
                isFirstToClaim: index == reward.FirstClaimableIndex,
                isNext: status == PathRewardEntryStatus.Unlocked && index == level);
            items[i].SetOnClicked(() => OnRewardClicked(track)).AddTo(disposables);
        }

        rewardTracks.SetValueAndForceNotify(items);
    }

    /// <summary>Claims the reward, or explains one that the player can't have yet.</summary>
    public IObservable<Unit> OnRewardClicked(int track) => RewardTracks.Value![track] switch
    {
        { Status.Value: PathRewardEntryStatus.Claimable } => ClaimPathReward(track),
        { Status.Value: PathRewardEntryStatus.Claimed } => Observable.Return(Unit.Default),
        var reward => ServiceLocator.Resolve<ItemInfoViewModel>().Show(reward, navigator).AsUnit(),
    };

    /// <summary>Claims a reward. Emits a value when the player sees it, or has read why there is none.</summary>
    public IObservable<Unit> ClaimPathReward(int track)
    {
        var panel = PathRewardProgressionViewModel.Value!;
        panel.DisableAutoSelect();
        return panel.Claims.Run((track, EntryIndex.Value), () => PathRewardClaim.Settle(SendClaimPathRewardRequest(track), FetchProgress));
    }

    /// <summary>Locks the rewards that the player has not claimed.</summary>
    protected void LockRewards()
    {
        foreach (var reward in rewardTracks.Value ?? [])
            reward.Lock();

        rewardTracks.SetValueAndForceNotify(rewardTracks.Value);
    }

    protected void SetEntryIndex(uint index) => entryIndex.Value = index;

    /// <summary>Claims the reward from the backend. The reply puts it into the inventory.</summary>
    protected abstract IObservable<ClaimRewardResponse> SendClaimPathRewardRequest(int track);

    /// <summary>Fetches from the backend the player's progress and what has been claimed.</summary>
    protected abstract IObservable<Unit> FetchProgress();

    /// <summary>A reward, and what the player has unlocked and claimed on its track.</summary>
    /// <param name="FirstClaimableIndex">-1 for none.</param>
    public sealed record TrackRewardData(PathRewardQuantity Item, bool IsUnlocked, IReadOnlyList<uint> ClaimedIndexes, int FirstClaimableIndex)
    {
        public PathRewardEntryStatus StatusOf(uint index, uint level) =>
            !IsUnlocked ? PathRewardEntryStatus.Locked
            : ClaimedIndexes.Contains(index) ? PathRewardEntryStatus.Claimed
            : index < level ? PathRewardEntryStatus.Claimable
            : PathRewardEntryStatus.Unlocked;
    }
}
