using Borvane.Client.Progression;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;
using Borvane.Protocol.Quests;
using Google.Protobuf.WellKnownTypes;
using QuestsConfig = Borvane.Game.Core.QuestsConfig;

namespace Borvane.Client.Services.Offline;

/// <summary>
/// Daily quests without a backend. There are new ones each day, or at once for a rising price. One of them is for the season.
/// </summary>
public sealed class EmbeddedQuestService : IQuestService
{
    private const double NETWORK_DELAY = 0.2;

    /// <summary>The local time at which the day's quests are drawn.</summary>
    private const int QUEST_ROLL_HOUR_OF_DAY = 0;
    private const int QUEST_ROLL_MINUTE_OF_HOUR = 0;

    /// <summary>The label of quests that are easy enough for a new player.</summary>
    private const string FirstDay = "first_day";

    private readonly List<QuestProgress> currentProgress = [];
    private readonly ReactiveProperty<QuestProgressionData?> questProgressionData = new();
    private double lastRefreshEpochTime = RollTime();
    private int refreshCost = -1;

    public EmbeddedQuestService() => ServiceLocator.Resolve<MatchSessionModel>().QuestSummary.WhereNotNull().Subscribe(this, Count);

    public IReadOnlyReactiveProperty<QuestProgressionData?> QuestProgressionData => questProgressionData;

    private static IQuestRepository Quests => ServiceLocator.Resolve<IQuestRepository>();

    private static QuestsConfig Config => ServiceLocator.Resolve<QuestsConfig>();

    private static IInventoryService Inventory => ServiceLocator.Resolve<IInventoryService>();

    public IObservable<QuestProgressionData?> GetDailyQuests() => Observable.Defer(() => ServiceLocator.Resolve<ISeasonPassService>()
        .SeasonPassProgress
        .WhereNotNull()
        .Take(1)
        .Select(_ =>
        {
            if (refreshCost < 0)
                refreshCost = Config.RefreshBaseCost;

            RollNewDay();
            return UpdateQuestProgressionData();
        }));

    public IObservable<ClaimQuestResponse> ClaimQuests(IReadOnlyList<string> questIds, bool rewardedAdCompleted) => Observable.Defer(() =>
    {
        var season = SeasonCurrency();
        var rewards = new List<Asset>();
        foreach (var progress in questIds.Select(id => currentProgress.Find(quest => quest.QuestId == id)).WhereThere())
        {
            if (progress.QuestState == QuestState.Claimed
                || !Quests.TryGetValue(progress.QuestItemId, out var quest)
                || progress.CurrentProgress < quest.Progress)
                continue;

            progress.QuestState = QuestState.Claimed;
            foreach (var reward in quest.Rewards)
                Grant(rewards, reward.ItemData, reward.Quantity, rewardedAdCompleted);

            if (quest.SeasonCurrencyQty > 0 && season is not null)
                Grant(rewards, season, (uint)quest.SeasonCurrencyQty, rewardedAdCompleted);
        }

        RollNewDay();
        var data = UpdateQuestProgressionData();
        return World.Current.After(NETWORK_DELAY)
            .Select(_ => new ClaimQuestResponse { Status = ClaimQuestStatus.ClaimSuccess, ProgressionData = data, Rewards = { rewards } });
    });

    public IObservable<RefreshQuestResponse> RefreshQuests() => Observable.Defer(() =>
    {
        var purse = Inventory.Inventory.Value.FirstOrDefault(item => item.ItemData?.Id == Config.RefreshCurrencyId.Id);
        if (purse is null || purse.Quantity < refreshCost)
            return Answer(RefreshQuestStatus.NotEnoughCurrency);

        return Inventory.RemoveItems([purse with { Quantity = refreshCost }]).SelectMany(_ =>
        {
            RollQuests();
            refreshCost += Config.RefreshCostIncrement;
            UpdateQuestProgressionData();
            return Answer(RefreshQuestStatus.RefreshSuccess);
        });
    });

    private static double RollTime()
    {
        var now = World.Current.Clock.LocalNow;
        var since = now - now.Date.AddHours(QUEST_ROLL_HOUR_OF_DAY).AddMinutes(QUEST_ROLL_MINUTE_OF_HOUR);

        // Rounded, as an inexact result just before midnight would count as the second before, when there are no new quests yet.
        return Math.Round(DateTimeUtility.EpochSecondTimeNow - since.TotalSeconds);
    }

    private static ItemData? SeasonCurrency() =>
        ServiceLocator.Resolve<ISeasonPassService>().SeasonPassProgress.Value is { } progress
        && ServiceLocator.Resolve<ISeasonPassRepository>().TryGetValue(progress.SeasonPassId, out var season)
            ? season.CurrencyRequirementData.CurrencyItemData
            : null;

    private static void Grant(List<Asset> rewards, ItemData item, uint quantity, bool isBoosted)
    {
        var boost = isBoosted ? ServiceLocator.Resolve<IQuestClientRepository>().GetRandomEmbeddedQuestRewardBoost() : 0;
        DropTableUtility.AddItemToResults(rewards, item, quantity + (uint)(boost / 100 * quantity));
    }

    private static QuestProgress Begin(AbstractQuestScriptableObject quest) => new()
    {
        QuestId = $"{Guid.NewGuid()}",
        QuestItemId = quest.Id,
        IsSeason = quest.SeasonCurrencyQty > 0,
        RewardsWithRange = { GetRewardsWithRange(quest) },
    };

    private static IEnumerable<RewardWithRange> GetRewardsWithRange(AbstractQuestScriptableObject quest)
    {
        var boosts = ServiceLocator.Resolve<IQuestClientRepository>();
        var (least, most) = (boosts.GetMinEmbeddedQuestRewardBoost() / 100f, boosts.GetMaxEmbeddedQuestRewardBoost() / 100f);
        RewardWithRange Range(ItemData item, int quantity) =>
            new() { ItemId = item.Id, Min = quantity + (int)(least * quantity), Max = quantity + (int)(most * quantity) };

        foreach (var reward in quest.Rewards)
            yield return Range(reward.ItemData, (int)reward.Quantity);

        if (SeasonCurrency() is { } season)
            yield return Range(season, quest.SeasonCurrencyQty);
    }

    /// <summary>Adds what the player did in a match to the progress of the day's quests.</summary>
    private void Count(QuestSummary match)
    {
        foreach (var progress in currentProgress.FindAll(quest => quest.QuestState == QuestState.InProgress))
        {
            if (!Quests.TryGetValue(progress.QuestItemId, out var quest))
                continue;

            progress.CurrentProgress = MathF.Min(quest.Progress, progress.CurrentProgress + QuestCount.Of(quest, match));
            if (progress.CurrentProgress >= quest.Progress)
                progress.QuestState = QuestState.Completed;
        }

        if (currentProgress.Count > 0)
            UpdateQuestProgressionData();
    }

    private IObservable<RefreshQuestResponse> Answer(RefreshQuestStatus status) => World.Current.After(NETWORK_DELAY)
        .Select(_ => new RefreshQuestResponse { Status = status, ProgressionData = questProgressionData.Value });

    /// <summary>Whether to draw new quests. Those of the day stay while there is one to claim.</summary>
    private bool ShouldRefresh()
    {
        if (currentProgress.Count == 0)
            return true;

        if (currentProgress.Exists(quest => quest.QuestState == QuestState.Completed))
            return false;

        return DateTimeUtility.EpochSecondTimeNow - lastRefreshEpochTime > Config.AutoRefreshInterval;
    }

    private void RollNewDay()
    {
        if (!ShouldRefresh())
            return;

        // One quest only asks to play a match, so that every player can earn something each day.
        RollQuests(static quest => quest is QuestPlayedMatch { Rank: 0 });
    }

    /// <param name="isWanted">One of the quests has to fulfil this.</param>
    private void RollQuests(Predicate<AbstractQuestScriptableObject>? isWanted = null)
    {
        currentProgress.Clear();
        var candidates = ServiceLocator.Resolve<IPlayerSessionModel>().IsFirstDay()
            ? World.Current.Assets.All<AbstractQuestScriptableObject>(FirstDay).ToList()
            : Quests.Values.ToList();
        var heroes = ServiceLocator.Resolve<IInventoryRepository>().HeroCount.Value;
        var count = Math.Min(candidates.Count, Config.GetHeroCountConfig(heroes).QuestNum);
        if (isWanted is not null)
            Draw(candidates, isWanted);

        // One of them always counts for the season.
        if (!currentProgress.Exists(quest => quest.IsSeason))
            Draw(candidates, static quest => quest.SeasonCurrencyQty > 0);

        while (currentProgress.Count < count)
            Draw(candidates, static _ => true);

        lastRefreshEpochTime = RollTime();
    }

    private void Draw(List<AbstractQuestScriptableObject> candidates, Predicate<AbstractQuestScriptableObject> isWanted)
    {
        if (candidates.FindAll(isWanted) is not { Count: > 0 } wanted)
            return;

        var drawn = wanted[World.Current.Random.Range(0, wanted.Count)];
        currentProgress.Add(Begin(drawn));
        candidates.Remove(drawn);
    }

    private QuestProgressionData UpdateQuestProgressionData()
    {
        var last = DateTime.UnixEpoch.AddSeconds(lastRefreshEpochTime);
        var data = new QuestProgressionData
        {
            LastRefresh = Timestamp.FromDateTime(last),
            NextRefresh = Timestamp.FromDateTime(last.AddSeconds(Config.AutoRefreshInterval)),
            QuestProgress = { currentProgress },
            RefreshCost = (uint)refreshCost,
        };
        questProgressionData.SetValueAndForceNotify(data);
        return data;
    }
}
