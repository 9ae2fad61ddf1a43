using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Progression;
using static Borvane.Client.Progression.PathRewardEntryViewModel;

namespace Borvane.Client.Progression;

/// <summary>The account's levels and what each of them gives.</summary>
public sealed class PlayerProgressionViewModel : PathRewardProgressionViewModel<PlayerProgressionEntryViewModel>
{
    private readonly ReactiveProperty<bool> isLoading = new();
    private readonly IPlayerProgressionData data = ServiceLocator.Resolve<IPlayerProgressionData>();
    private PlayerProgressionResponse? shown;

    public PlayerProgressionViewModel(IInventoryRepository inventory, Navigator navigator, IRoute questRoute)
        : base(navigator)
    {
        var service = ServiceLocator.Resolve<IPlayerProgressionService>();
        this.WhenActivated((CompositeDisposable group) =>
        {
            isLoading.Value = true;
            service.FetchPlayerProgression()
                .AsUnit()
                .OrExplain()
                .Listen(this, group, static _ => { });
            inventory.WatchCount(data.PathRewardsCurrencyRequirement.CurrencyItemData)
                .CombineLatest(inventory.WatchCount(data.LevelCurrency), service.ClaimRewardsIndexes, static (xp, level, claimed) => (xp, level, claimed))
                .DebounceFrame()
                .Listen(this, group, player => Update((uint)player.level, (uint)player.xp, player.claimed));
            service.PlayerProgression.WhereNotNull().Listen(this, group, reply =>
            {
                Update(reply.Level, reply.Experience, reply.ClaimedIndexes);
                isLoading.Value = false;
            });
            GoToQuest.Listen(this, group, _ => navigator.NavigateToAndReplace(questRoute));
        });
    }

    public override IReadOnlyReactiveProperty<bool> IsLoading => isLoading;

    public ReactiveCommand GoToQuest { get; } = new();

    protected override List<PlayerProgressionEntryViewModel> GetPanelEntries(
        CompositeDisposable disposables,
        IReadOnlyList<IReadOnlyList<TrackRewardData>> rewards,
        ObjectPool<PlayerProgressionEntryViewModel> pool,
        Navigator navigator)
    {
        var entries = base.GetPanelEntries(disposables, rewards, pool, navigator);
        if (CurrentLevel.Value < data.PathRewardsCurrencyRequirement.CurrencyRequirements.Count)
            return entries;

        pool.Get(out var end).AddTo(disposables);
        end.EnableEndOfPathMessage((uint)entries.Count);
        entries.Add(end);
        return entries;
    }

    protected override void InitializeEntryViewModel(
        Navigator navigator,
        CompositeDisposable disposables,
        PlayerProgressionEntryViewModel entry,
        uint index,
        IReadOnlyList<TrackRewardData> trackList)
    {
        base.InitializeEntryViewModel(navigator, disposables, entry, index, trackList);
        var table = CurrencyRequirementData.Value?.CurrencyRequirements;
        entry.SetXpRequired(table is { Count: > 0 } ? table[Math.Min((int)index, table.Count - 1)] : 0);
    }

    /// <summary>
    /// Inventory and backend report the same change one after the other. Only the first report may update the list, as that
    /// scrolls to the player's level.
    /// </summary>
    private void Update(uint level, uint xp, IReadOnlyList<uint> claimed)
    {
        var latest = new PlayerProgressionResponse { Level = level, Experience = xp, ClaimedIndexes = { claimed } };
        if (latest.Equals(shown))
            return;

        shown = latest;
        UpdateData(level, xp, data.PathRewardsCurrencyRequirement, new PathRewardTrack(data.PathRewards, IsUnlocked: true, claimed));
    }
}

/// <summary>Makes the view model of the account's levels, and registers it for other screens.</summary>
public sealed class PlayerProgressionViewModelProvider : ReactiveViewModelProvider<PlayerProgressionViewModel>
{
    private PlayerProgressionViewModel? viewModel;

    public required Route QuestRoute { get; init; }

    public override PlayerProgressionViewModel ViewModel => viewModel!;

    protected override void Created()
    {
        viewModel = new(ServiceLocator.Resolve<IInventoryRepository>(), Navigator.Of(Object), QuestRoute);
        ServiceLocator.Register(viewModel);
    }

    protected override void Destroyed()
    {
        ServiceLocator.Unregister(viewModel!);
        viewModel!.Dispose();
    }
}
