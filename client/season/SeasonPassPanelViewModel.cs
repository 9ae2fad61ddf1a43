using Borvane.Client.Lobby;
using Borvane.Client.Progression;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Progression;
using static Borvane.Client.Progression.PathRewardEntryViewModel;

namespace Borvane.Client.Season;

/// <summary>The season's levels. Each has a reward on the free track and one on the premium track.</summary>
public sealed partial class SeasonPassPanelViewModel : PathRewardProgressionViewModel<SeasonPassEntryViewModel>
{
    /// <summary>The free track comes first.</summary>
    public const int PREMIUM_PATH_TRACK_IDX = 1;

    private readonly ReactiveProperty<bool> isLoading = new();
    private readonly ReactiveProperty<CharacterItemData?> seasonHero = new();
    private readonly ReactiveProperty<double> nextRefreshEpoch = new();
    private readonly ReactiveProperty<int> xpRequiredProgressToNextLevel = new();
    private readonly ReactiveProperty<bool> isSeasonPassPremiumActive = new();
    private readonly ReactiveProperty<string> partnershipUrl = new("");
    private readonly ReactiveProperty<string?> partnershipIcon = new();
    private readonly ISeasonPassService seasonPassService = ServiceLocator.Resolve<ISeasonPassService>();
    private readonly ISeasonPassRepository seasonPassRepository = ServiceLocator.Resolve<ISeasonPassRepository>();
    private readonly ISeasonPassClientRepository seasonPassClientRepository = ServiceLocator.Resolve<ISeasonPassClientRepository>();
    private readonly IItemRepository itemRepository = ServiceLocator.Resolve<IItemRepository>();
    private readonly Navigator navigator;
    private readonly GenericPopupViewModel genericPopupViewModel;
    private SeasonPassProgressResponse? progress;
    private SeasonPassPricesConfig prices = new();

    public SeasonPassPanelViewModel(
        Navigator navigator,
        IRoute questRoute,
        GenericPopupViewModel premiumPurchasePopupViewModel,
        GenericPopupViewModel catchUpPurchasePopupViewModel,
        GenericPopupViewModel genericPopupViewModel)
        : base(navigator)
    {
        this.navigator = navigator;
        this.premiumPurchasePopupViewModel = premiumPurchasePopupViewModel;
        this.catchUpPurchasePopupViewModel = catchUpPurchasePopupViewModel;
        this.genericPopupViewModel = genericPopupViewModel;
        PurchaseSeasonPassPremiumCommand = new(seasonPassService.HasActiveSeasonPass.CombineLatest(
            isSeasonPassPremiumActive, isLoading, static (isRunning, isBought, isLoading) => isRunning && !isBought && !isLoading));
        PurchaseSeasonPassPremiumCommand.Subscribe(BuyPremium);
        OpenPartnershipUrlCommand = new(partnershipUrl.CombineLatest(partnershipIcon, static (url, icon) => url.Length > 0 && icon is not null));
        this.WhenActivated((CompositeDisposable group) =>
        {
            var hasRolledOver = ServiceLocator.TryResolve<LobbyViewModel>(out var lobby) ? lobby.ShowSeasonRolledOver : new ReactiveProperty<bool>();
            hasRolledOver.WhereTrue().Listen(this, group, _ => ShowSeasonRollOverPopup());
            if (hasRolledOver.Value)
                return;

            // A running season is shown as it was last known until the backend has answered.
            isLoading.Value = !seasonPassService.HasActiveSeasonPass.Value;
            seasonPassService.SeasonPassProgress.WhereNotNull()
                .CombineLatest(
                    seasonPassService.SeasonPassConfig.WhereNotNull(),
                    static (progress, config) => (Progress: progress.Clone(), Config: config.Clone()))
                .DistinctUntilChanged()
                .Listen(this, group, latest => CalculateDataFromResponse(latest.Progress, latest.Config));
            FetchSeason().Listen(this, group, _ => isLoading.Value = false);
            OpenQuestCommand.Listen(this, group, _ => navigator.NavigateToAndReplace(questRoute));
            OpenPartnershipUrlCommand.Listen(this, group, _ => World.Current.OpenPage(partnershipUrl.Value));
        });
    }

    public override IReadOnlyReactiveProperty<bool> IsLoading => isLoading;

    /// <summary>The hero at the end of the premium track, if there is one.</summary>
    public IReadOnlyReactiveProperty<CharacterItemData?> SeasonHero => seasonHero;

    /// <summary>When the season ends, in seconds since 1970.</summary>
    public IReadOnlyReactiveProperty<double> NextRefreshEpoch => nextRefreshEpoch;

    /// <summary>The experience that the whole level takes.</summary>
    public IReadOnlyReactiveProperty<int> XpRequiredProgressToNextLevel => xpRequiredProgressToNextLevel;

    public IReadOnlyReactiveProperty<bool> IsSeasonPassPremiumActive => isSeasonPassPremiumActive;

    /// <summary>One of <see cref="Ui.Look.Icons"/>; null without a partner.</summary>
    public IReadOnlyReactiveProperty<string?> PartnershipIcon => partnershipIcon;

    public ReactiveCommand OpenQuestCommand { get; } = new();

    public ReactiveCommand OpenPartnershipUrlCommand { get; }

    /// <summary>Tells the player that the season is over, and goes back to the lobby, where the next one begins.</summary>
    public void ShowSeasonRollOverPopup()
    {
        // An open popup belongs to the old season, and going back would only close it.
        if (navigator.CurrentRoute.Value is PopUpRoute question)
            navigator.Close(question);

        genericPopupViewModel
            .ShowPopUp(
                new()
                {
                    Header = ScriptTerms.season_pass_season_update_title,
                    Desc = ScriptTerms.season_pass_season_update_body,
                    OkButtonText = ScriptTerms.btn_go_to_lobby,
                    PopupActions = GenericPopupActions.Ok,
                    IsLocalized = true,
                },
                navigator)
            .TakeLast(1)
            .Where(_ => Activator.IsActivated.Value)
            .Subscribe(this, _ => navigator.NavigateBack());
    }

    /// <summary>The bar of the level in progress is always half full, because the exact numbers are shown beside it.</summary>
    protected override float CalculateEntryProgress(int index) => 0.5f;

    protected override List<SeasonPassEntryViewModel> GetPanelEntries(
        CompositeDisposable disposables,
        IReadOnlyList<IReadOnlyList<TrackRewardData>> rewards,
        ObjectPool<SeasonPassEntryViewModel> pool,
        Navigator navigator)
    {
        var entries = base.GetPanelEntries(disposables, rewards, pool, navigator);
        pool.Get(out var end).AddTo(disposables);
        Describe(end);
        end.InitAsLastEntry();
        entries.Add(end);
        return entries;
    }

    protected override void InitializeEntryViewModel(
        Navigator navigator, CompositeDisposable disposables, SeasonPassEntryViewModel entry, uint index, IReadOnlyList<TrackRewardData> trackList)
    {
        base.InitializeEntryViewModel(navigator, disposables, entry, index, trackList);
        Describe(entry);
    }

    /// <summary>Fetches the configuration first, because it says which season the progress belongs to.</summary>
    private IObservable<Unit> FetchSeason() => seasonPassService
        .FetchSeasonPassConfig()
        .LastAsync()
        .SelectMany(_ => seasonPassService.FetchSeasonPassProgress())
        .OrExplain()
        .Take(1);

    private void Describe(SeasonPassEntryViewModel entry) => entry.SetSeasonPassProgress(
        progress?.SeasonPassId ?? "", PREMIUM_PATH_TRACK_IDX, prices, catchUpPurchasePopupViewModel, seasonHero.Value, PurchaseSeasonPassPremiumCommand);

    private void CalculateDataFromResponse(SeasonPassProgressResponse latest, SeasonPassConfigResponse config)
    {
        progress = latest;
        prices = config.Config ?? new();
        nextRefreshEpoch.Value = latest.EndTime?.Seconds ?? 0;
        isSeasonPassPremiumActive.Value = latest.PremiumPathPurchased;
        var hero = seasonPassClientRepository.GetValueOrDefault(latest.SeasonPassId)?.SeasonHero;
        seasonHero.Value = hero is null ? null : itemRepository.Values.OfType<CharacterItemData>().FirstOrDefault(item => item.CharacterId.Id == hero.Id);
        if (!seasonPassRepository.TryGetValue(latest.SeasonPassId, out var season))
            return;

        var table = season.CurrencyRequirementData.CurrencyRequirements;
        xpRequiredProgressToNextLevel.Value = table.XpOfLevel(Math.Min((int)latest.SeasonPassLevel, table.Count - 1));
        partnershipUrl.Value = season.PartnershipUrl ?? "";
        partnershipIcon.Value = season.PartnershipIcon;
        UpdateData(
            latest.SeasonPassLevel,
            latest.SeasonPassProgress,
            season.CurrencyRequirementData,
            new PathRewardTrack(season.FreePathRewards, IsUnlocked: true, latest.FreePathRewardsClaimedIndexes),
            new PathRewardTrack(season.PremiumPathRewards, latest.PremiumPathPurchased, latest.PremiumPathRewardsClaimedIndexes));
    }
}

/// <summary>Makes and registers the view model of the season.</summary>
public sealed class SeasonPassPanelViewModelProvider : ReactiveViewModelProvider<SeasonPassPanelViewModel>
{
    private SeasonPassPanelViewModel? viewModel;

    public required Route QuestRoute { get; init; }

    public required GenericPopupViewModelProvider PremiumPurchasePopupViewModelProvider { get; init; }

    public required GenericPopupViewModelProvider CatchUpPurchasePopupViewModelProvider { get; init; }

    public required GenericPopupViewModelProvider GenericPopupViewModelProvider { get; init; }

    public override SeasonPassPanelViewModel ViewModel => viewModel!;

    protected override void Created()
    {
        viewModel = new(
            Navigator.Of(Object),
            QuestRoute,
            PremiumPurchasePopupViewModelProvider.ViewModel,
            CatchUpPurchasePopupViewModelProvider.ViewModel,
            GenericPopupViewModelProvider.ViewModel);
        ServiceLocator.Register(viewModel);
    }

    protected override void Destroyed()
    {
        ServiceLocator.Unregister(viewModel!);
        viewModel!.Dispose();
    }
}
