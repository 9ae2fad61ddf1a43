using Borvane.Client.Progression;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Progression;

namespace Borvane.Client.Season;

/// <summary>A level of the season, or the entry after the last level. The next level can be bought.</summary>
public sealed class SeasonPassEntryViewModel : PathRewardEntryViewModel
{
    /// <summary>Identifies a purchase, where a claim has the number of its track.</summary>
    private const int CatchUp = -1;

    private readonly ReactiveProperty<uint> catchUpCost = new();
    private readonly ReactiveProperty<bool> lastEntry = new();
    private readonly ReactiveProperty<CharacterItemData?> seasonHero = new();
    private readonly ISeasonPassService seasonPassService = ServiceLocator.Resolve<ISeasonPassService>();
    private GenericPopupViewModel catchUpPurchasePopupViewModel = null!;
    private Navigator navigator = null!;
    private string seasonPassId = "";
    private string currencyId = "";
    private int premiumPathTrackIndex = -1;

    public SeasonPassEntryViewModel() => PurchaseCatchUpCommand = new(EntryIndex.CombineLatest(
        EntryLevel, lastEntry, seasonPassService.HasActiveSeasonPass, static (index, level, isLast, isRunning) => index == level && !isLast && isRunning));

    public IReadOnlyReactiveProperty<uint> CatchUpCost => catchUpCost;

    /// <summary>Whether this is the entry after the last level.</summary>
    public IReadOnlyReactiveProperty<bool> LastEntry => lastEntry;

    public IReadOnlyReactiveProperty<CharacterItemData?> SeasonHero => seasonHero;

    /// <summary>Buys the level.</summary>
    public ReactiveCommand PurchaseCatchUpCommand { get; }

    public AsyncReactiveCommand PurchaseSeasonPassPremiumCommand { get; private set; } = null!;

    public void SetSeasonPassProgress(
        string season,
        int premiumTrack,
        SeasonPassPricesConfig prices,
        GenericPopupViewModel catchUpPopup,
        CharacterItemData? hero,
        AsyncReactiveCommand purchasePremium)
    {
        seasonPassId = season;
        premiumPathTrackIndex = premiumTrack;
        currencyId = prices.CatchUpPriceCurrencyId;
        catchUpCost.Value = prices.CatchUpPrice;
        catchUpPurchasePopupViewModel = catchUpPopup;
        seasonHero.Value = hero;
        PurchaseSeasonPassPremiumCommand = purchasePremium;
    }

    public override void SetProgress(
        Navigator popupNavigator, CompositeDisposable disposables, uint index, uint level, float progress, IReadOnlyList<TrackRewardData> trackList)
    {
        base.SetProgress(popupNavigator, disposables, index, level, progress, trackList);
        navigator = popupNavigator;
        lastEntry.Value = false;
        PurchaseCatchUpCommand.Listen(this, disposables, _ => PurchaseCatchUpMechanic().Subscribe(this, static _ => { }));
        seasonPassService.HasActiveSeasonPass.WhereFalse().Listen(this, disposables, _ => LockRewards());
    }

    public void InitAsLastEntry()
    {
        Init();
        lastEntry.Value = true;
    }

    /// <summary>Asks the player, then buys the level. A second purchase of the same level only waits for the first.</summary>
    public IObservable<Unit> PurchaseCatchUpMechanic()
    {
        // This entry may show another level by the time of the answer.
        var level = EntryIndex.Value;
        var cost = catchUpCost.Value;
        var currency = currencyId;
        var request = new SeasonPassCatchUpPurchaseRequest { SeasonPassId = seasonPassId, TargetLevel = level + 1 };
        return PathRewardProgressionViewModel.Value!.Claims.Run((CatchUp, level), () => ShowCatchUpPurchasePopUp()
            .TakeLast(1)
            .WhereTrue()
            .SelectMany(_ => SeasonPurchase.Settle(
                seasonPassService.PurchaseSeasonPassCatchUp(request), cost, currency, () => seasonPassService.FetchSeasonPassProgress().OrExplain())));
    }

    protected override IObservable<ClaimRewardResponse> SendClaimPathRewardRequest(int track) => seasonPassService.ClaimSeasonPassPathReward(new()
    {
        RewardIndex = EntryIndex.Value, SeasonPassId = seasonPassId, Path = track == premiumPathTrackIndex ? SeasonPassPath.Premium : SeasonPassPath.Free,
    });

    protected override IObservable<Unit> FetchProgress() => seasonPassService.FetchSeasonPassProgress();

    private IObservable<bool> ShowCatchUpPurchasePopUp() => catchUpPurchasePopupViewModel.ShowPopUp(
        new()
        {
            Header = ScriptLocalization.season_pass_unlock_next_title,
            Desc = ScriptLocalization.season_pass_unlock_next_body,
            OkButtonText = PriceText.Of(catchUpCost.Value, currencyId),
            PopupActions = GenericPopupActions.Close | GenericPopupActions.Ok,
        },
        navigator);
}
