using Borvane.Client.Season;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Quests;
using QuestsConfig = Borvane.Game.Core.QuestsConfig;

namespace Borvane.Client.Progression;

/// <summary>
/// The day's quests. The more heroes players have, the more quests they get. The next locked entries are shown too.
/// </summary>
public sealed partial class QuestPanelViewModel : PanelViewModel, IEntryGridAdapterModel<QuestEntryViewModel>, IDisposable
{
    /// <summary>Waits until the screen has opened.</summary>
    private const double SecondsToAutoSelect = 1;

    /// <summary>
    /// A margin, as the clocks of client and backend differ: a request that comes too early gets the old quests again.
    /// </summary>
    private const double SecondsToNewQuests = 1;

    private readonly ReactiveProperty<bool> panelEntriesActivated = new();
    private readonly ReactiveProperty<bool> isLoading = new();
    private readonly ReactiveProperty<IReadOnlyList<QuestEntryViewModel>> panelEntries = new([]);
    private readonly ReactiveProperty<int> entriesToShow = new();
    private readonly ReactiveProperty<ItemData?> seasonPassCurrency = new();
    private readonly ReactiveProperty<double> nextRefreshEpoch = new();
    private readonly ReactiveProperty<bool> hasQuestsToClaim = new();
    private readonly ReactiveProperty<QuestEntryViewModel?> focusedEntry = new();
    private readonly ReactiveProperty<int> focusedCell = new();
    private readonly CompositeDisposable panelEntriesDisposable = [];
    private readonly SerialDisposable timerDisposable = new();
    private readonly SerialDisposable autoFetchDisposable = new();
    private readonly SerialDisposable seasonPassDisposable = new();
    private readonly IInventoryRepository inventory = ServiceLocator.Resolve<IInventoryRepository>();
    private readonly ISeasonPassRepository seasonPassRepository = ServiceLocator.Resolve<ISeasonPassRepository>();
    private readonly ISeasonPassService seasonPassService = ServiceLocator.Resolve<ISeasonPassService>();
    private readonly IQuestService questService = ServiceLocator.Resolve<IQuestService>();
    private readonly QuestsConfig questsConfig = ServiceLocator.Resolve<QuestsConfig>();
    private readonly ObjectPool<QuestEntryViewModel> questEntryViewModelPool = ServiceLocator.Resolve<ObjectPool<QuestEntryViewModel>>();
    private readonly GenericPopupViewModel genericPopupViewModel;
    private readonly IReadOnlyReactiveProperty<QuestBoostPopupViewModel?> questBoostPopupViewModel;

    public QuestPanelViewModel(
        GenericPopupViewModel genericPopupViewModel,
        IReadOnlyReactiveProperty<QuestBoostPopupViewModel?> questBoostPopupViewModel,
        Navigator navigator,
        IRoute seasonPassRoute,
        IRoute playerProgressionRoute)
        : base(navigator)
    {
        this.genericPopupViewModel = genericPopupViewModel;
        this.questBoostPopupViewModel = questBoostPopupViewModel;
        Navigator = navigator;
        SeasonPassXpLevelViewModel = new(inventory, seasonPassRepository, seasonPassService, navigator, seasonPassRoute, replaceRoute: true);
        PlayerXpLevelViewModel = new(
            inventory,
            ServiceLocator.Resolve<IPlayerProgressionData>(),
            navigator,
            playerProgressionRoute,
            replaceRoute: true,
            ServiceLocator.Resolve<IPlayerProgressionService>());
        RefreshQuestCommand.Subscribe(Refresh);
        this.WhenActivated((CompositeDisposable group) =>
        {
            group.Add(Disposable.Create(Deactivate));
            FetchWhatIsMissing();
            seasonPassService.SeasonPassProgress.WhereNotNull().Listen(this, group, progress => seasonPassCurrency.Value =
                seasonPassRepository.GetValueOrDefault(progress.SeasonPassId)?.CurrencyRequirementData.CurrencyItemData);
            panelEntries.Value = InitPanelEntriesFromProgressionData();
            questService.QuestProgressionData.CombineLatest(seasonPassService.SeasonPassProgress, static (data, season) => season is null ? null : data)
                .Listen(this, group, Update);
            panelEntriesActivated.WhereTrue()
                .Select(_ => World.Current.After(SecondsToAutoSelect))
                .Switch()
                .Listen(this, group, _ => AutoSelect(panelEntries.Value));
            OfferRefresh(group);
            nextRefreshEpoch.Where(time => time > 0).Listen(this, group, RestartRefreshTimer);
            group.Add(SeasonPassXpLevelViewModel.Activator.Activate());
            group.Add(PlayerXpLevelViewModel.Activator.Activate());
        });
    }

    public IReadOnlyReactiveProperty<bool> IsActivated => panelEntriesActivated;

    public IReadOnlyReactiveProperty<bool> IsLoading => isLoading;

    public IReadOnlyReactiveProperty<IReadOnlyList<QuestEntryViewModel>> PanelEntries => panelEntries;

    /// <summary>How many of the entries are shown, counted from the first.</summary>
    public IReadOnlyReactiveProperty<int> EntriesToShow => entriesToShow;

    public IReadOnlyReactiveProperty<int> HeroCount => inventory.HeroCount;

    /// <summary>When there are new quests, in seconds since 1970.</summary>
    public IReadOnlyReactiveProperty<double> NextRefreshEpoch => nextRefreshEpoch;

    public IReadOnlyReactiveProperty<QuestEntryViewModel?> FocusedEntry => focusedEntry;

    public IReadOnlyReactiveProperty<int> FocusedCell => focusedCell;

    public Navigator Navigator { get; }

    public SeasonPassXpLevelViewModel SeasonPassXpLevelViewModel { get; }

    public PlayerXpLevelViewModel PlayerXpLevelViewModel { get; }

    /// <summary>
    /// Fills the entries with quests, those to claim first, and locks the entries for which the player needs more heroes.
    /// </summary>
    public void UpdateExistingPanelEntries(IReadOnlyCollection<QuestProgress> questProgressList)
    {
        var entries = panelEntries.Value;
        var sorted = questProgressList.OrderBy(quest => quest.QuestState switch
        {
            QuestState.Completed => 0,
            QuestState.InProgress => 1,
            _ => 2,
        }).ToArray();
        UpdateHasClaimableEntries(sorted);
        if (sorted.Length > entries.Count)
            World.Current.Log.Error("Quests count is more than the panel entries count");

        var heroes = HeroCount.Value;
        var config = questsConfig.GetHeroCountConfigFromQuestNum(sorted.Length) ?? questsConfig.GetHeroCountConfig(heroes);
        var peaks = questsConfig.GetPeakingHeroCountConfigs(config.HeroCount, config.PeakToHeroCount);
        var place = 0;
        for (; place < Math.Min(sorted.Length, entries.Count); place++)
        {
            entries[place].SetQuestProgress(sorted[place]);
            Prepare(entries[place], isLocked: false, heroes);
        }

        foreach (var peak in peaks)
        {
            for (; place < Math.Min(peak.QuestNum, entries.Count); place++)
                Prepare(entries[place], isLocked: true, peak.HeroCount);
        }

        entriesToShow.Value = Math.Min(entries.Count, (peaks.Count > 0 ? peaks[^1] : config).QuestNum);
    }

    /// <summary>Fetches new quests, unless there is one to claim: the day's quests stay until then.</summary>
    public void CheckQuestsAndFetchNew()
    {
        if (questService.QuestProgressionData.Value?.QuestProgress.Any(quest => quest.QuestState == QuestState.Completed) != true)
            FetchQuests();
    }

    /// <summary>Selects the first quest that can be claimed, or the first entry if there is none.</summary>
    public void AutoSelect(IReadOnlyList<QuestEntryViewModel> entries)
    {
        var done = entries.FirstOrDefault(entry =>
            entry is { QuestData.Value: not null, LockedByHeroRoster.Value: false, State.Value: QuestState.Completed });
        OnSelected(done ?? entries[0]);
    }

    public void OnSelected(QuestEntryViewModel entry) => focusedEntry.Value = entry.State.Value == QuestState.Claimed ? null : entry;

    public void Dispose()
    {
        autoFetchDisposable.Dispose();
        seasonPassDisposable.Dispose();
        timerDisposable.Dispose();
        SeasonPassXpLevelViewModel.Dispose();
    }

    private void Prepare(QuestEntryViewModel entry, bool isLocked, int milestone)
    {
        entry.SetIsLockedByHeroRoster(isLocked);
        entry.SetCurrentHeroCountAndMilestoneHeroCount(HeroCount.Value, milestone);
        entry.SetSeasonPassCurrency(seasonPassCurrency.Value);
    }

    /// <summary>Makes enough entries for a player who has all heroes.</summary>
    private List<QuestEntryViewModel> InitPanelEntriesFromProgressionData()
    {
        var most = questsConfig.HeroCountHeroCountConfigs[^1];
        return [.. Enumerable.Range(0, most.QuestNum).Select(_ => CreateNewQuestEntryViewModel(locked: true, most.HeroCount, questProgress: null))];
    }

    private QuestEntryViewModel CreateNewQuestEntryViewModel(bool locked, int milestoneHeroCount, QuestProgress? questProgress)
    {
        questEntryViewModelPool.Get(out var entry).AddTo(panelEntriesDisposable);
        entry.Init();
        entry.SetQuestProgress(questProgress);
        Prepare(entry, locked, milestoneHeroCount);
        return entry;
    }

    /// <param name="data">Null while anything is missing.</param>
    private void Update(QuestProgressionData? data)
    {
        isLoading.Value = data is null;
        if (data is not null)
        {
            refreshCost.Value = (int)data.RefreshCost;
            nextRefreshEpoch.Value = data.NextRefresh?.Seconds ?? 0;
            UpdateExistingPanelEntries(data.QuestProgress);
        }

        panelEntriesActivated.Value = data is not null;
    }

    private void UpdateHasClaimableEntries(IEnumerable<QuestProgress> quests) =>
        hasQuestsToClaim.SetValueAndForceNotify(quests.Any(quest => quest.QuestState == QuestState.Completed));

    /// <summary>Checks the time every second, as the clock may be set while the timer runs.</summary>
    private void RestartRefreshTimer(double time)
    {
        timerDisposable.Disposable = null;
        if (time <= DateTimeUtility.EpochSecondTimeNow)
            CheckQuestsAndFetchNew();
        else
            timerDisposable.Disposable = World.Current.Every(1)
                .FirstAsync(_ => DateTimeUtility.EpochSecondTimeNow >= time + SecondsToNewQuests)
                .Subscribe(this, _ => CheckQuestsAndFetchNew());
    }

    private void FetchWhatIsMissing()
    {
        if (questService.QuestProgressionData.Value is null)
            FetchQuests();

        if (seasonPassService.SeasonPassProgress.Value is null)
            seasonPassDisposable.Disposable = FetchSeasonPassProgress().Subscribe(this, static _ => { });
    }

    private void FetchQuests() => autoFetchDisposable.Disposable = questService.GetDailyQuests().AsUnit().OrExplain().Subscribe(this, static _ => { });

    /// <summary>
    /// Fetches the season's configuration first if it is missing, as that says which season the progress belongs to.
    /// </summary>
    private IObservable<Unit> FetchSeasonPassProgress() => (seasonPassService.SeasonPassConfig.Value is null
            ? seasonPassService.FetchSeasonPassConfig().LastAsync().SelectMany(_ => seasonPassService.FetchSeasonPassProgress())
            : seasonPassService.FetchSeasonPassProgress())
        .OrExplain();

    private void Deactivate()
    {
        panelEntriesActivated.Value = false;
        focusedEntry.Value = null;
        panelEntriesDisposable.Clear();
        autoFetchDisposable.Disposable = null;
        seasonPassDisposable.Disposable = null;
        timerDisposable.Disposable = null;
    }
}

/// <summary>Makes the view model of the quests, and registers it for their entries.</summary>
public sealed class QuestPanelViewModelProvider : ReactiveViewModelProvider<QuestPanelViewModel>
{
    private QuestPanelViewModel? viewModel;

    public required GenericPopupViewModelProvider GenericPopupViewModelProvider { get; init; }

    public required QuestBoostPopupViewModelProvider QuestBoostPopupViewModelProvider { get; init; }

    public required Route SeasonPassRoute { get; init; }

    public required Route PlayerProgressionRoute { get; init; }

    public override QuestPanelViewModel ViewModel => viewModel!;

    protected override void Created()
    {
        viewModel = new(
            GenericPopupViewModelProvider.ViewModel,
            QuestBoostPopupViewModelProvider.RxViewModel,
            Navigator.Of(Object),
            SeasonPassRoute,
            PlayerProgressionRoute);
        ServiceLocator.Register(viewModel);
    }

    protected override void Destroyed()
    {
        viewModel!.Dispose();
        ServiceLocator.Unregister(viewModel);
    }
}
