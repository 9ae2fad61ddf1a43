using Borvane.Client.Ui;

namespace Borvane.Client.Progression;

/// <summary>Shows the account's levels.</summary>
public sealed class PlayerProgressionView : EntryPanelView<PlayerProgressionViewModel>
{
    public required Widget LoadingIndicator { get; init; }

    public required Label TotalXp { get; init; }

    public required Button QuestButton { get; init; }

    public required QuestRedDotNotificationView QuestRedDotNotificationView { get; init; }

    protected override void Created()
    {
        base.Created();
        WhenActivated((levels, group) =>
        {
            levels.IsLoading.Listen(this, group, isLoading => LoadingIndicator.Object.IsActive = isLoading);
            levels.TotalXp.SubscribeToText(TotalXp).AddTo(group);
            levels.GoToQuest.BindTo(QuestButton).AddTo(group);
            QuestRedDotNotificationView.Setup(ServiceLocator.Resolve<QuestRedDotNotificationViewModel>(), group);
        });
    }
}

/// <summary>Shows the levels as steps, side by side.</summary>
public sealed class PlayerProgressionGridAdapter
    : AbstractEntryGridAdapter<PlayerProgressionViewModel, PlayerProgressionEntryView, PlayerProgressionEntryViewModel>
{
    protected override Vector2 CellSize => new(LevelStep.Width, 0);

    protected override Edges Padding => new(10, 10, 0, 0);

    protected override bool IsHorizontal => true;

    protected override PlayerProgressionEntryView Make(Widget into) => LevelStep.AddTo(into);
}
