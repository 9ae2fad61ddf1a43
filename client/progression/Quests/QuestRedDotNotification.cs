using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Protocol.Quests;

namespace Borvane.Client.Progression;

/// <summary>Whether a quest is done and not yet claimed.</summary>
public sealed class QuestRedDotNotificationViewModel : IRedDotNotificationViewModel
{
    private readonly ReactiveProperty<bool> hasUnclaimedQuests = new();
    private readonly ReactiveProperty<bool> viewed;

    public QuestRedDotNotificationViewModel() => viewed = new(hasUnclaimedQuests.Select(hasUnclaimed => !hasUnclaimed));

    public IReadOnlyReactiveProperty<bool> HasUnclaimedQuests => hasUnclaimedQuests;

    public IReadOnlyReactiveProperty<bool> Viewed => viewed;

    /// <summary>Follows the quests until the group is disposed.</summary>
    public void Activate(CompositeDisposable sceneDisposable)
    {
        if (ServiceLocator.TryResolve<IQuestService>(out var quests))
        {
            quests.QuestProgressionData.WhereNotNull().Listen(this, sceneDisposable, data =>
                hasUnclaimedQuests.Value = data.QuestProgress.Any(quest => quest.QuestState == QuestState.Completed));
        }
    }
}

/// <summary>Shows a red dot on a button that opens the quests.</summary>
public sealed class QuestRedDotNotificationView : Component
{
    public required RedDotNotificationView RedDotNotificationView { get; init; }

    public void Setup(QuestRedDotNotificationViewModel viewModel, CompositeDisposable panelDisposable) =>
        viewModel.HasUnclaimedQuests.Listen(this, panelDisposable, RedDotNotificationView.SetHaveNotifications);
}
