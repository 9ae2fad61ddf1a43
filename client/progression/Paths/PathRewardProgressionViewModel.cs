using Borvane.Client.Ui;
using Borvane.Game.Core;
using static Borvane.Client.Progression.PathRewardEntryViewModel;

namespace Borvane.Client.Progression;

/// <summary>A path of levels, with a reward for each of them on one track or more.</summary>
public abstract class PathRewardProgressionViewModel<T> : PanelViewModel, IEntryGridAdapterModel<T>, IPathRewardProgressionViewModel, IDisposable
    where T : PathRewardEntryViewModel
{
    private readonly ReactiveProperty<T?> focusedEntry = new();
    private readonly ReactiveProperty<int> focusedCell = new();
    private readonly CompositeDisposable panelEntriesDisposables = [];
    private readonly ReactiveProperty<bool> isAutoSelectEnabled = new(true);
    private readonly ReactiveProperty<uint> currentLevel = new();
    private readonly ReactiveProperty<uint> currentXp = new();
    private readonly ReactiveProperty<uint> totalXp = new();
    private readonly ReactiveProperty<CurrencyRequirementData?> currencyRequirementData = new();
    private readonly ReactiveProperty<IReadOnlyList<IReadOnlyList<TrackRewardData>>> entryRewards = new([]);

    protected PathRewardProgressionViewModel(Navigator navigator)
        : base(navigator)
    {
        var pool = ServiceLocator.Resolve<ObjectPool<T>>();
        this.WhenActivated((CompositeDisposable group) =>
        {
            PanelEntries = new ReactiveProperty<IReadOnlyList<T>>(entryRewards.CombineLatest(IsLoading, (rewards, isLoading) =>
            {
                panelEntriesDisposables.Clear();
                return isLoading || rewards.Count == 0 ? [] : GetPanelEntries(panelEntriesDisposables, rewards, pool, navigator);
            })).AddTo(group);
            PanelEntries.CombineLatest(isAutoSelectEnabled, (entries, isEnabled) => isEnabled ? entries : []).Listen(this, group, SelectCurrentLevel);
        });
    }

    public IReadOnlyReactiveProperty<bool> IsActivated => Activator.IsActivated;

    public IReadOnlyReactiveProperty<IReadOnlyList<T>> PanelEntries { get; private set; } = new ReactiveProperty<IReadOnlyList<T>>([]);

    public IReadOnlyReactiveProperty<T?> FocusedEntry => focusedEntry;

    public IReadOnlyReactiveProperty<int> FocusedCell => focusedCell;

    public IReadOnlyReactiveProperty<uint> CurrentLevel => currentLevel;

    /// <summary>Earned since the level began.</summary>
    public IReadOnlyReactiveProperty<uint> CurrentXp => currentXp;

    public IReadOnlyReactiveProperty<uint> TotalXp => totalXp;

    public IReadOnlyReactiveProperty<CurrencyRequirementData?> CurrencyRequirementData => currencyRequirementData;

    public RunningClaims<(int Track, uint Entry)> Claims { get; } = new();

    /// <summary>There are no entries while this is true.</summary>
    public abstract IReadOnlyReactiveProperty<bool> IsLoading { get; }

    public void EnableAutoSelect() => isAutoSelectEnabled.Value = true;

    public void DisableAutoSelect()
    {
        isAutoSelectEnabled.Value = false;
        focusedCell.Value = -1;
        focusedEntry.Value = null;
    }

    public void Dispose()
    {
        panelEntriesDisposables.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>Updates what the player has reached.</summary>
    /// <param name="experience">Since the level began.</param>
    protected void UpdateData(uint level, uint experience, CurrencyRequirementData requirementData, params IReadOnlyList<PathRewardTrack> tracks)
    {
        currentLevel.Value = level;
        currentXp.Value = experience;
        currencyRequirementData.Value = requirementData;
        totalXp.Value = (uint)requirementData.CurrencyRequirements.TotalXp((int)level, (int)experience);
        var rewards = new List<List<TrackRewardData>>();
        foreach (var (path, isUnlocked, claimed) in tracks)
        {
            var first = FindFirstClaimable(level, claimed);
            for (var i = 0; i < path.PathRewardList.Count; i++)
            {
                if (i == rewards.Count)
                    rewards.Add([]);

                rewards[i].Add(new(path.PathRewardList[i], isUnlocked, claimed, first));
            }
        }

        entryRewards.SetValueAndForceNotify(rewards);
    }

    /// <summary>Makes an entry for each level. Overrides may add others after them.</summary>
    protected virtual List<T> GetPanelEntries(
        CompositeDisposable disposables, IReadOnlyList<IReadOnlyList<TrackRewardData>> rewards, ObjectPool<T> pool, Navigator navigator)
    {
        var entries = new List<T>();
        foreach (var tracks in rewards)
        {
            pool.Get(out var entry).AddTo(disposables);
            InitializeEntryViewModel(navigator, disposables, entry, (uint)entries.Count, tracks);
            entries.Add(entry);
        }

        return entries;
    }

    protected virtual void InitializeEntryViewModel(
        Navigator navigator, CompositeDisposable disposables, T entry, uint index, IReadOnlyList<TrackRewardData> trackList)
    {
        var level = currentLevel.Value;
        var progress = index < level ? 1 : index > level ? 0 : CalculateEntryProgress((int)index);
        entry.Init(this);
        entry.SetProgress(navigator, disposables, index, level, progress, trackList);
    }

    /// <summary>The player's progress to the next level, from 0 to 1.</summary>
    protected virtual float CalculateEntryProgress(int index) =>
        index == 0 ? 1 : currentXp.Value / (float)currencyRequirementData.Value!.CurrencyRequirements.XpOfLevel(index);

    private static int FindFirstClaimable(uint level, IReadOnlyList<uint> claimed)
    {
        for (var i = 0u; i < level; i++)
        {
            if (!claimed.Contains(i))
                return (int)i;
        }

        return -1;
    }

    private void SelectCurrentLevel(IReadOnlyList<T> entries)
    {
        var reached = Math.Min((int)currentLevel.Value, entries.Count);
        if (reached < 1)
            return;

        var entry = entries[reached - 1];
        focusedCell.SetValueAndForceNotify((int)entry.EntryIndex.Value);
        focusedEntry.SetValueAndForceNotify(entry);
    }
}
