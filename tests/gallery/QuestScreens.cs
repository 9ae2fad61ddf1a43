using System.Reactive.Linq;
using Borvane.Client.Progression;
using Borvane.Client.Season;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Protocol.Progression;
using Borvane.Protocol.Quests;
using Google.Protobuf.WellKnownTypes;
using Mixed;
using WQZ;
using QuestsConfig = Borvane.Game.Core.QuestsConfig;
using SeasonPassRepository = Borvane.Game.Core.SeasonPassRepository;

namespace Borvane.Tests.Gallery;

/// <summary>Quests and levels, with data from a scripted backend.</summary>
internal static class QuestScreens
{
    private const string SeasonPath = "/api/v1/season-pass";

    private static readonly (string Id, float Progress, QuestState State)[] Quests =
    [
        ("deal_damage_with_grenades", 300, QuestState.Completed),
        ("kill_opponents", 3, QuestState.InProgress),
        ("finish_with_rank", 1, QuestState.InProgress),
        ("play_matches", 3, QuestState.Claimed),
    ];

    public static void BuildQuests(ScreenRoot root) => Open(root, new(), screens => screens.Quests, Quests);

    /// <summary>Quests without a reward to claim: the player can replace them.</summary>
    public static void BuildOtherQuests(ScreenRoot root) => Open(root, new() { Heroes = 2 }, screens => screens.Quests,
        ("kill_with_helicopter_per_match", 0, QuestState.InProgress),
        ("kill_opponents", 3, QuestState.InProgress),
        ("play_matches", 3, QuestState.Claimed));

    public static void BuildBoost(ScreenRoot root)
    {
        Open(root, new() { HasVideos = true }, screens => screens.Quests, Quests);
        root.Object.Add(new RunOnStart(() =>
        {
            var quest = ServiceLocator.Resolve<IQuestService>().QuestProgressionData.Value!.QuestProgress[0];
            ServiceLocator.Resolve<QuestPanelViewModel>().ClaimQuest(quest.QuestId, quest.QuestItemId, quest.IsSeason, quest.RewardsWithRange).Subscribe();
        }));
    }

    public static void BuildLevels(ScreenRoot root) => Open(root, new(), screens => screens.Levels);

    public static void BuildLastLevel(ScreenRoot root) => Open(root, new() { Level = 20, Xp = 0 }, screens => screens.Levels);

    public static void BuildLevelUp(ScreenRoot root)
    {
        BuildLevels(root);
        root.Object.Add(new RunOnStart(() => root.Object.GetInChildren<LevelUpPopupViewModelProvider>()!.ViewModel.ShowLevelUp()));
    }

    /// <param name="change">Changes the default state of the season.</param>
    public static void OpenSeason(ScreenRoot root, Action<SeasonPassProgressResponse>? change = null) =>
        Open(root, new() { ChangeSeason = change }, screens => screens.Season);

    private static void Open(
        ScreenRoot root,
        Player player,
        Func<ProgressionScreens, Route> begin,
        params (string Id, float Progress, QuestState State)[] quests)
    {
        RegisterContent();
        RegisterPlayer(player);
        RegisterBackend(root, player, quests);
        var navigator = root.Object.Add(new NavigatorViewModelProvider());
        var (panels, popups) = (root.AddLayer(), root.AddLayer());
        var redDots = new QuestRedDotNotificationViewModel();
        redDots.Activate(root.Subscriptions);
        ServiceLocator.Register(redDots);
        var questions = GenericPopup.AddTo(popups);
        Add(new ErrorPopupManager(navigator.ViewModel, questions.ViewModel));
        navigator.InitialRoute = begin(ProgressionScreens.AddTo(panels, popups, questions));
    }

    private static void RegisterContent()
    {
        var assets = World.Current.Assets;
        Add<IQuestRepository>(assets.Get<QuestRepository>("quests"));
        Add(assets.Get<QuestsConfig>("quests"));
        Add<IQuestClientRepository>(assets.Get<QuestClientRepository>("quest_texts"));
        Add<ISeasonPassRepository>(assets.Get<SeasonPassRepository>("seasons"));
        Add<ISeasonPassClientRepository>(assets.Get<SeasonPassClientRepository>("season_texts"));
        Add<IPlayerProgressionData>(assets.All<PlayerProgressionData>().Single());
        Add(new ObjectPool<QuestEntryViewModel>(() => new()));
        Add(new ObjectPool<PlayerProgressionEntryViewModel>(() => new()));
        Add(new ObjectPool<SeasonPassEntryViewModel>(() => new()));
    }

    private static void RegisterPlayer(Player player)
    {
        Add<IRewardedVideoModel>(new RewardedVideoModel(new ReactiveProperty<bool>(player.HasVideos), new ShortVideos()));
        Add(StandInLogin.SignedIn());
        Add(new AccessTokenModel());
        var bag = StandInAccount.Register();
        var heroes = World.Current.Assets.All<CharacterItemData>().Take(player.Heroes).Select(hero => (hero.Id["id_item_".Length..], 1));
        bag.SetRepository(Samples.Own([.. heroes, ("currency_soft", 2450), ("currency_hard", 180)]));
    }

    private static void RegisterBackend(ScreenRoot root, Player player, (string Id, float Progress, QuestState State)[] quests)
    {
        var now = World.Current.Clock.UtcNow;
        var items = ServiceLocator.Resolve<IItemRepository>();
        var bag = ServiceLocator.Resolve<IInventoryRepository>();
        var seasons = ServiceLocator.Resolve<ISeasonPassRepository>();
        var web = new ScriptedWeb();
        Add(web);
        var season = seasons.Values.First().Id;
        web.Answer($"{SeasonPath}/config", new SeasonPassConfigResponse
        {
            SeasonPassId = season,
            Config = World.Current.Assets.All<SeasonPassConfig>().Single().Convert(),
        });
        var progress = new SeasonPassProgressResponse
        {
            SeasonPassId = season,
            SeasonPassLevel = 7,
            SeasonPassProgress = 55,
            EndTime = Timestamp.FromDateTime(now.AddDays(12).AddMinutes(270)),
            FreePathRewardsClaimedIndexes = { 0, 1, 2, 3, 4 },
        };
        player.ChangeSeason?.Invoke(progress);
        web.Answer($"{SeasonPath}/progress/{season}", progress);
        web.Answer("/api/v1/playerprogression/progress", new PlayerProgressionResponse
        {
            Level = player.Level,
            Experience = player.Xp,
            ClaimedIndexes = { Enumerable.Range(0, 10).Select(i => (uint)i) },
        });
        web.Answer("/api/v1/quest/get_daily", new GetDailyQuestResponse
        {
            ProgressionData = new()
            {
                NextRefresh = Timestamp.FromDateTime(now.AddSeconds(18760)),
                RefreshCost = 50,
                QuestProgress = { quests.Select(quest => Describe(quest.Id, quest.Progress, quest.State)) },
            },
        });
        var profile = new Profile { MetaServer = new() { Hostname = "backend", Port = 1 } };
        Add<IQuestService>(new QuestService(web, profile));
        Add<ISeasonPassService>(new SeasonPassService(seasons, web, profile, root.Subscriptions, bag, items));
        Add<IPlayerProgressionService>(new PlayerProgressionService(web, items, bag, ServiceLocator.Resolve<IPlayerProgressionData>()));
        ServiceLocator.Resolve<IPlayerProgressionService>().FetchPlayerProgression().Subscribe();
    }

    private static QuestProgress Describe(string id, float progress, QuestState state) => new()
    {
        QuestId = id,
        QuestItemId = $"id_quest_{id}",
        IsSeason = true,
        CurrentProgress = progress,
        QuestState = state,
        RewardsWithRange = { Range("soft", 144, 240), Range("account_xp", 480, 800), Range("season_xp", 24, 40) },
    };

    private static RewardWithRange Range(string currency, int min, int max) => new() { ItemId = $"id_item_currency_{currency}", Min = min, Max = max };

    private static void Add<T>(T service) => ServiceLocator.Register(service);

    private sealed record Player
    {
        public int Heroes { get; init; } = 8;

        public uint Level { get; init; } = 12;

        public uint Xp { get; init; } = 340;

        public bool HasVideos { get; init; }

        public Action<SeasonPassProgressResponse>? ChangeSeason { get; init; }
    }

    /// <summary>A provider of rewarded videos that take two seconds.</summary>
    internal sealed class ShortVideos : IRewardedVideoProvider
    {
        public IReadOnlyReactiveProperty<bool> IsAvailable { get; } = new ReactiveProperty<bool>(true);

        public IObservable<RewardedVideoState> Show() => World.Current.After(2)
            .SelectMany(_ => new[] { RewardedVideoState.Rewarded, RewardedVideoState.Closed }.ToObservable());
    }
}
