using Borvane.Client.Inventory;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Progression;
using static Borvane.Client.Inventory.InventoryItemViewModel;

namespace Borvane.Client.Progression;

/// <summary>A level on a path: what it gives on each track, and how the player gets it.</summary>
public abstract class PathRewardEntryViewModel : IEntryViewModel
{
    private readonly ReactiveProperty<uint> entryIndex = new();
    private readonly ReactiveProperty<uint> entryLevel = new();
    private readonly ReactiveProperty<PathRewardItemViewModel[]?> rewardTracks = new();
    private readonly ReactiveProperty<IPathRewardProgressionViewModel?> pathRewardProgressionViewModel = new();
    private IItemRarityClientRepository itemRarityClientRepository = null!;
    private Navigator navigator = null!;

    /// <summary>Its place on the path: the first is that of level 1.</summary>
    public IReadOnlyReactiveProperty<uint> EntryIndex => entryIndex;

    /// <summary>The level that the player has.</summary>
    public IReadOnlyReactiveProperty<uint> EntryLevel => entryLevel;

    /// <summary>What it gives, by tracks.</summary>
    public IReadOnlyReactiveProperty<PathRewardItemViewModel[]?> RewardTracks => rewardTracks;

    public IReadOnlyReactiveProperty<IPathRewardProgressionViewModel?> PathRewardProgressionViewModel => pathRewardProgressionViewModel;

    public void Init(IPathRewardProgressionViewModel panel)
    {
        Init();
        itemRarityClientRepository = ServiceLocator.Resolve<IItemRarityClientRepository>();
        pathRewardProgressionViewModel.Value = panel;
    }

    /// <param name="disposables">Ends when the entry is given back.</param>
    /// <param name="progress">How far the player is on the way from the level before: 0 to 1.</param>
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

    /// <summary>Gives a value when the player sees what he got, or has read why he got nothing.</summary>
    public IObservable<Unit> ClaimPathReward(int track)
    {
        var panel = PathRewardProgressionViewModel.Value!;
        panel.DisableAutoSelect();
        return panel.Claims.Run((track, EntryIndex.Value), () => PathRewardClaim.Settle(SendClaimPathRewardRequest(track), FetchProgress));
    }

    /// <summary>Nothing can be claimed any more. What was claimed stays so.</summary>
    protected void LockRewards()
    {
        foreach (var reward in rewardTracks.Value ?? [])
            reward.Lock();

        rewardTracks.SetValueAndForceNotify(rewardTracks.Value);
    }

    protected void SetEntryIndex(uint index) => entryIndex.Value = index;

    /// <summary>Asks the backend for the reward, which goes into the bag with the reply.</summary>
    protected abstract IObservable<ClaimRewardResponse> SendClaimPathRewardRequest(int track);

    /// <summary>Asks the backend how far the player is, and what he has claimed.</summary>
    protected abstract IObservable<Unit> FetchProgress();

    /// <summary>A reward, and what the player has of its track.</summary>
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
