using Borvane.Client.Ui;

namespace Borvane.Client.Progression;

/// <summary>Shows the account's level on the player's card.</summary>
public sealed class PlayerXpLevelView : ReactiveView<PlayerXpLevelViewModel>
{
    public required ProgressBarView ProgressBar { get; init; }

    public required Label LevelText { get; init; }

    public required Button PlayerProgressionButton { get; init; }

    public required RedDotNotificationView RedDotNotificationView { get; init; }

    protected override void Created()
    {
        base.Created();
        WhenActivated((level, group) =>
        {
            ProgressBar.ShowXp(level, group);
            level.Level.SubscribeToText(LevelText).AddTo(group);
            level.GoToRoute.BindTo(PlayerProgressionButton).AddTo(group);
            level.HasNotification.Listen(this, group, RedDotNotificationView.SetHaveNotifications);
        });
    }
}

/// <summary>Shows the account's level beside the quests.</summary>
public sealed class PlayerProgressionNextMilestoneUi : AbstractPathNextMilestoneView<PlayerXpLevelViewModel>;
