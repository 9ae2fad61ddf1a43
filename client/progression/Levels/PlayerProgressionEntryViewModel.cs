using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Protocol.Progression;

namespace Borvane.Client.Progression;

/// <summary>A level of the account, or the message after the last one.</summary>
public sealed class PlayerProgressionEntryViewModel : PathRewardEntryViewModel
{
    private readonly ReactiveProperty<uint> xpRequired = new();
    private readonly ReactiveProperty<bool> showEndOfPathMessage = new();

    /// <summary>The total experience that the level requires.</summary>
    public IReadOnlyReactiveProperty<uint> XpRequired => xpRequired;

    public IReadOnlyReactiveProperty<bool> ShowEndOfPathMessage => showEndOfPathMessage;

    public override void SetProgress(
        Navigator popupNavigator, CompositeDisposable disposables, uint index, uint level, float progress, IReadOnlyList<TrackRewardData> trackList)
    {
        base.SetProgress(popupNavigator, disposables, index, level, progress, trackList);
        showEndOfPathMessage.Value = false;
    }

    public void EnableEndOfPathMessage(uint index)
    {
        SetEntryIndex(index);
        showEndOfPathMessage.Value = true;
    }

    public void SetXpRequired(uint xp) => xpRequired.Value = xp;

    protected override IObservable<ClaimRewardResponse> SendClaimPathRewardRequest(int track) =>
        ServiceLocator.Resolve<IPlayerProgressionService>().ClaimPlayerProgressionReward(new() { RewardIndex = EntryIndex.Value });

    protected override IObservable<Unit> FetchProgress() => ServiceLocator.Resolve<IPlayerProgressionService>().FetchPlayerProgression().AsUnit();
}
