using Borvane.Client.Services;
using Borvane.Game.Core;
using Borvane.Protocol.Quests;

namespace Borvane.Client.Progression;

/// <summary>An entry of the quest board: a quest, or the number of heroes that unlocks one more.</summary>
public sealed class QuestEntryViewModel : IEntryViewModel
{
    private readonly ReactiveProperty<bool> lockedByHeroRoster = new();
    private readonly ReactiveProperty<int> milestoneHeroCount = new();
    private readonly ReactiveProperty<int> heroCount = new();
    private readonly ReactiveProperty<AbstractQuestClientData?> questData = new();
    private readonly ReactiveProperty<QuestState> state = new();
    private readonly ReactiveProperty<ItemData?> seasonPassCurrency = new();
    private readonly ReactiveProperty<bool> isSeasonQuest = new();
    private readonly ReactiveProperty<bool> isAtMaxSeasonPassLevel = new();
    private readonly ReactiveProperty<bool> isActionButtonInteractable = new();
    private readonly CompositeDisposable disposables = [];
    private IQuestClientRepository questClientRepository = null!;
    private QuestPanelViewModel questViewModel = null!;

    /// <summary>Whether the entry is locked until the player has more heroes.</summary>
    public IReadOnlyReactiveProperty<bool> LockedByHeroRoster => lockedByHeroRoster;

    /// <summary>The number of heroes that unlocks it.</summary>
    public IReadOnlyReactiveProperty<int> MilestoneHeroCount => milestoneHeroCount;

    public IReadOnlyReactiveProperty<int> HeroCount => heroCount;

    public IReadOnlyReactiveProperty<AbstractQuestClientData?> QuestData => questData;

    public IReadOnlyReactiveProperty<QuestState> State => state;

    public IReadOnlyReactiveProperty<ItemData?> SeasonPassCurrency => seasonPassCurrency;

    /// <summary>Whether the quest also gives progress in the season. A new property after each <see cref="Init"/>.</summary>
    public IReadOnlyReactiveProperty<bool> ShowSeasonReward { get; private set; } = new ReactiveProperty<bool>();

    public IReadOnlyReactiveProperty<bool> IsActionButtonInteractable => isActionButtonInteractable;

    /// <summary>Identifies the player's quest when it is claimed.</summary>
    public string QuestProgressId { get; private set; } = "";

    /// <summary>Identifies the quest's data.</summary>
    public string QuestItemId { get; private set; } = "";

    /// <summary>The rewards after watching a video.</summary>
    public IReadOnlyList<RewardWithRange> QuestRewardsData { get; private set; } = [];

    public override void Init()
    {
        base.Init();
        disposables.Clear();
        questViewModel = ServiceLocator.Resolve<QuestPanelViewModel>();
        questClientRepository = ServiceLocator.Resolve<IQuestClientRepository>();
        var season = ServiceLocator.Resolve<ISeasonPassService>();
        var helpsSeason = isSeasonQuest.CombineLatest(
            season.HasActiveSeasonPass, isAtMaxSeasonPassLevel, static (isOfSeason, isRunning, isAtEnd) => isOfSeason && isRunning && !isAtEnd);
        ShowSeasonReward = new ReactiveProperty<bool>(helpsSeason).AddTo(disposables);
        season.SeasonPassProgress.WhereNotNull().Listen(this, disposables, progress => isAtMaxSeasonPassLevel.Value =
            ServiceLocator.Resolve<ISeasonPassRepository>().TryGetValue(progress.SeasonPassId, out var pass)
            && progress.SeasonPassLevel >= pass.CurrencyRequirementData.CurrencyRequirements.Count);
        SetOnClicked(() => questData.Value is null
            ? Observable.Empty<Unit>()
            : questViewModel.ClaimQuest(QuestProgressId, QuestItemId, isSeasonQuest.Value, QuestRewardsData)).AddTo(disposables);
        state.Listen(this, disposables, present => UpdateCanClick(present == QuestState.Completed));
        questData.WhereNotNull().Listen(this, disposables, quest => SetEntryText(quest.GetQuestText()));
        var showsVideo = ServiceLocator.Resolve<IRewardedVideoModel>().IsShowingRewardedVideo;
        state.CombineLatest(showsVideo, static (present, isShowing) => present == QuestState.Completed && !isShowing)
            .Listen(this, disposables, isInteractable => isActionButtonInteractable.Value = isInteractable);
    }

    public void SetCurrentHeroCountAndMilestoneHeroCount(int heroes, int milestone)
    {
        heroCount.Value = heroes;
        milestoneHeroCount.Value = milestone;
    }

    public void SetIsLockedByHeroRoster(bool isLocked) => lockedByHeroRoster.SetValueAndForceNotify(isLocked);

    public void SetSeasonPassCurrency(ItemData? itemData) => seasonPassCurrency.Value = itemData;

    /// <summary>Ignores a quest that this version of the game doesn't know.</summary>
    public void SetQuestProgress(QuestProgress? questProgress)
    {
        if (questProgress is null)
        {
            Set(null, 0, 0, QuestState.InProgress, isSeason: false);
            return;
        }

        if (!questClientRepository.TryGetValue(questProgress.QuestItemId, out var quest))
            return;

        Set(quest, questProgress.CurrentProgress, quest.Progress, questProgress.QuestState, questProgress.IsSeason);
        QuestProgressId = questProgress.QuestId;
        QuestItemId = questProgress.QuestItemId;
        QuestRewardsData = questProgress.RewardsWithRange;
    }

    private void Set(AbstractQuestClientData? quest, float progress, float requirement, QuestState present, bool isSeason)
    {
        questData.Value = quest;
        SetCurrentProgress(progress);
        SetRequirement(requirement);
        state.Value = present;
        isSeasonQuest.Value = isSeason;
    }
}
