using Borvane.Client.Season;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Game.Core;

namespace Borvane.Client.Progression;

/// <summary>Shows the quest board.</summary>
public sealed class QuestPanelView : EntryPanelView<QuestPanelViewModel>
{
    private readonly SerialDisposable timerDisposable = new();

    public required CurrencyContainerView CurrencyContainerView { get; init; }

    public required Button RefreshButton { get; init; }

    public required CurrencyQuantityUi RefreshRequirementUi { get; init; }

    public required Widget LoadingIndicator { get; init; }

    public required TimerUi TimerUi { get; init; }

    public required SeasonPassNextMilestoneUi SeasonPassBtn { get; init; }

    public required PlayerProgressionNextMilestoneUi PlayerProgressionBtn { get; init; }

    protected override void Created()
    {
        base.Created();
        WhenActivated((quests, group) =>
        {
            CurrencyContainerView.Initialize(ServiceLocator.Resolve<IInventoryRepository>().Inventory, group);
            quests.RefreshQuestCommand.BindTo(RefreshButton).AddTo(group);
            quests.EnableRefreshQuest.Listen(this, group, isOffered => RefreshButton.Object.IsActive = isOffered);
            quests.EnoughToRefreshQuest.Listen(this, group, isEnough =>
                RefreshRequirementUi.Quantity.Color = isEnough ? Color.White : RarityColors.Of(Rarity.Zarvik).Letters);
            quests.IsLoading.Listen(this, group, isLoading => LoadingIndicator.Object.IsActive = isLoading);
            var currency = ServiceLocator.Resolve<IItemRepository>()[quests.RefreshCurrencyId.Id];
            quests.RefreshCost.Listen(this, group, cost => RefreshRequirementUi.Setup(currency, (uint)cost));
            quests.NextRefreshEpoch.Listen(this, group, StartTimer);
            group.Add(Disposable.Create(() => timerDisposable.Disposable = null));
            SeasonPassBtn.Setup(quests.SeasonPassXpLevelViewModel, group);
            PlayerProgressionBtn.Setup(quests.PlayerXpLevelViewModel, group);
        });
    }

    private void StartTimer(double end)
    {
        var timer = new CompositeDisposable();
        timerDisposable.Disposable = timer;
        TimerUi.Initialize(end, timer);
    }
}
