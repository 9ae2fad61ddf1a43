using Borvane.Protocol.Quests;
using Mixed;

namespace Borvane.Client.Services;

/// <summary>The day's quests.</summary>
public interface IQuestService
{
    IReadOnlyReactiveProperty<QuestProgressionData?> QuestProgressionData { get; }

    IObservable<QuestProgressionData?> GetDailyQuests();

    /// <summary>The rewards come with the reply. The caller has to put them into the inventory.</summary>
    IObservable<ClaimQuestResponse> ClaimQuests(IReadOnlyList<string> questIds, bool rewardedAdCompleted);

    IObservable<RefreshQuestResponse> RefreshQuests();
}

/// <inheritdoc cref="IQuestService"/>
public sealed class QuestService(IWebService webService, Profile profile) : IQuestService
{
    private readonly BackendClient server = new(webService, profile.MetaServer, "/api/v1/quest");
    private readonly ReactiveProperty<QuestProgressionData?> questProgressionData = new();

    public IReadOnlyReactiveProperty<QuestProgressionData?> QuestProgressionData => questProgressionData;

    private static uint HeroCount => (uint)ServiceLocator.Resolve<IInventoryRepository>().HeroCount.Value;

    public IObservable<QuestProgressionData?> GetDailyQuests() => server
        .Post<GetDailyQuestResponse>("/get_daily", new GetDailyQuestRequest { HeroCount = HeroCount })
        .Select(reply => reply.ProgressionData ?? throw new RefusedReplyException("The backend returned no quests."))
        .Do(questProgressionData.SetValueAndForceNotify);

    public IObservable<ClaimQuestResponse> ClaimQuests(IReadOnlyList<string> questIds, bool rewardedAdCompleted) => server
        .Change<ClaimQuestResponse>("/claim", new ClaimQuestRequest { QuestId = { questIds }, RewardedAdCompleted = rewardedAdCompleted })
        .RefuseIf(static reply => reply.Status == ClaimQuestStatus.ClaimStatusUnknown)
        .Do(reply => Take(reply.ProgressionData));

    public IObservable<RefreshQuestResponse> RefreshQuests() => server
        .Change<RefreshQuestResponse>("/refresh", new RefreshQuestRequest { HeroCount = HeroCount })
        .RefuseIf(static reply => reply.Status == RefreshQuestStatus.RefreshStatusUnknown)
        .Do(reply => Take(reply.ProgressionData));

    private void Take(QuestProgressionData? data)
    {
        if (data is not null)
            questProgressionData.SetValueAndForceNotify(data);
    }
}
