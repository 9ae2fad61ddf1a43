using Borvane.Client.Ui;

namespace Borvane.Client.Progression;

/// <summary>A button that shows the player's progress on a path of levels, and opens that path.</summary>
public abstract class AbstractPathNextMilestoneView<T> : Component
    where T : AbstractPathNextMilestoneViewModel
{
    public required ProgressBarView ProgressBarView { get; init; }

    public required RedDotNotificationView RedDotNotificationView { get; init; }

    public required Button Button { get; init; }

    public required Label LevelText { get; init; }

    /// <summary>Shows an active view model until the group is disposed.</summary>
    public virtual void Setup(T viewModel, CompositeDisposable disposables)
    {
        ProgressBarView.ShowXp(viewModel, disposables);
        viewModel.Level.SubscribeToText(LevelText).AddTo(disposables);
        viewModel.HasNotification.Listen(this, disposables, RedDotNotificationView.SetHaveNotifications);
        viewModel.GoToRoute.BindTo(Button).AddTo(disposables);
    }
}

/// <summary>Shows experience on bars.</summary>
public static class XpBar
{
    public static void ShowXp(this ProgressBarView bar, AbstractPathNextMilestoneViewModel path, CompositeDisposable disposables) => path.CurrentXp
        .CombineLatest(path.NextXp, path.IsMaxLevel, static (current, next, isMax) => (current, next, isMax))
        .Listen(bar, disposables, xp =>
        {
            if (xp.isMax)
                bar.UpdateProgress(ScriptLocalization.ui_level_max, 1);
            else
                bar.UpdateProgress($"{xp.current} / {xp.next}", xp.current / (float)xp.next);
        });
}
