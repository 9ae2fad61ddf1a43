using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Game.Core;
using Borvane.Protocol.Quests;

namespace Borvane.Client.Progression;

/// <summary>Shows an entry of the quest board.</summary>
public sealed class QuestEntryView : AbstractEntryView<QuestEntryViewModel>
{
    public required Widget UnlockedQuest { get; init; }

    public required Widget LockedQuest { get; init; }

    public required ProgressBarView HeroProgressBarView { get; init; }

    public required Widget ClaimedOverlay { get; init; }

    public required IReadOnlyList<CurrencyQuantityUi> DefaultRewards { get; init; }

    public required CurrencyQuantityUi SeasonReward { get; init; }

    public override void UpdateView(QuestEntryViewModel viewModel)
    {
        base.UpdateView(viewModel);
        BindButton(viewModel);
        viewModel.CurrentProgress
            .CombineLatest(viewModel.LockedByHeroRoster, viewModel.Requirement, static (progress, isLocked, all) => (progress, isLocked, all))
            .Where(quest => quest.all > 0 && !quest.isLocked)
            .Listen(this, Disposables, quest =>
            {
                var done = MathF.Min(quest.progress, quest.all);
                UpdateProgress($"{(int)done} / {(int)quest.all}", done / quest.all);
            });
        viewModel.LockedByHeroRoster
            .CombineLatest(viewModel.HeroCount, viewModel.MilestoneHeroCount, static (isLocked, heroes, needed) => (isLocked, heroes, needed))
            .Where(place => place.isLocked)
            .Listen(this, Disposables, place => HeroProgressBarView.UpdateProgress($"{place.heroes} / {place.needed}", place.heroes / (float)place.needed));
        viewModel.LockedByHeroRoster.Listen(this, Disposables, isLocked =>
        {
            LockedQuest.Object.IsActive = isLocked;
            UnlockedQuest.Object.IsActive = !isLocked;
        });
        viewModel.State.Listen(this, Disposables, state =>
        {
            ClaimedOverlay.Object.IsActive = state == QuestState.Claimed;
            ActionButton.Object.IsActive = state != QuestState.Claimed;
            UnlockedQuest.Skin = state == QuestState.Completed ? Plate.DonePaper : Plate.Paper;
        });
        viewModel.QuestData.WhereNotNull()
            .CombineLatest(viewModel.ShowSeasonReward, viewModel.SeasonPassCurrency, static (quest, isOfSeason, currency) => (quest, isOfSeason, currency))
            .Listen(this, Disposables, latest => ShowRewards(latest.quest, latest.isOfSeason ? latest.currency : null));
    }

    /// <summary>The button shows that it is busy while the claim runs.</summary>
    private void BindButton(QuestEntryViewModel viewModel)
    {
        var claim = viewModel.ClickCommand!;
        ActionButton.Clicked.Listen(this, Disposables, _ => claim.Execute());
        viewModel.IsActionButtonInteractable.Listen(this, Disposables, isInteractable => ActionButton.IsInteractable = isInteractable);
        viewModel.CanClick.CombineLatest(claim.CanExecute, static (isDone, canClaim) => isDone && !canClaim)
            .Listen(this, Disposables, isClaiming => ActionButton.IsBusy = isClaiming);
    }

    private void ShowRewards(AbstractQuestClientData quest, ItemData? season)
    {
        for (var i = 0; i < DefaultRewards.Count; i++)
        {
            DefaultRewards[i].Object.IsActive = i < quest.Rewards.Count;
            if (i < quest.Rewards.Count)
                DefaultRewards[i].Setup(quest.Rewards[i].ItemData, quest.Rewards[i].Quantity);
        }

        SeasonReward.Object.IsActive = season is not null;
        if (season is not null)
            SeasonReward.Setup(season, (uint)quest.SeasonCurrencyQty);

        UpdateIconAndText();
    }
}
