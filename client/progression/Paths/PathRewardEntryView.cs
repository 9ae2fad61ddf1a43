using Borvane.Client.Ui.Look;

namespace Borvane.Client.Progression;

/// <summary>Shows a level of a path with its rewards.</summary>
public abstract class PathRewardEntryView<T> : AbstractEntryView<T>
    where T : PathRewardEntryViewModel
{
    public required Widget LevelBackground { get; init; }

    /// <summary>Behind the number of a level that the player has reached.</summary>
    public required Skin LevelClearedIcon { get; init; }

    public required Skin LevelLockedIcon { get; init; }

    public required Label LevelText { get; init; }

    public Color LevelClearedTextColor { get; init; } = Color.White;

    public Color LevelLockedTextColor { get; init; } = Palette.Soft;

    /// <summary>The colour of all bars once the player has reached the last level.</summary>
    public BarSkin MaxLevelProgressBarColor { get; init; } = BarSkin.Honey;

    /// <summary>One for each track.</summary>
    public required IReadOnlyList<PathRewardItemView> RewardItemViews { get; init; }

    public override void UpdateView(T viewModel)
    {
        base.UpdateView(viewModel);
        var path = viewModel.PathRewardProgressionViewModel.WhereNotNull();
        path.Select(panel => panel.CurrentLevel.CombineLatest(panel.CurrencyRequirementData, static (level, xp) => level >= xp?.CurrencyRequirements.Count))
            .Switch()
            .Listen(this, Disposables, isMax => EntryProgressBar.ProgressBarOverrideColor = isMax ? MaxLevelProgressBarColor : null);
        viewModel.EntryIndex.CombineLatest(viewModel.CurrentProgress, static (index, progress) => (index, progress)).Listen(this, Disposables, entry =>
        {
            // The first level has no bar, as no other level leads to it.
            EntryProgressBar.Object.IsActive = entry.index > 0;
            UpdateProgress("", entry.progress);
        });
        viewModel.EntryIndex.CombineLatest(viewModel.EntryLevel, static (index, level) => (index, level)).Listen(this, Disposables, entry =>
        {
            var isCleared = entry.index < entry.level;
            LevelBackground.Skin = isCleared ? LevelClearedIcon : LevelLockedIcon;
            LevelText.Color = isCleared ? LevelClearedTextColor : LevelLockedTextColor;
            LevelText.Text = $"{entry.index + 1}";
        });
        viewModel.RewardTracks.WhereNotNull().Listen(this, Disposables, rewards => Show(viewModel, rewards));
    }

    private void Show(T viewModel, PathRewardItemViewModel[] rewards)
    {
        for (var i = 0; i < RewardItemViews.Count; i++)
        {
            RewardItemViews[i].UpdateView(rewards[i]);
            RewardItemViews[i].SetButtonEnabled(true);
        }
    }
}
