using Borvane.Client.Av;
using Borvane.Client.Flow.State;
using Borvane.Client.Heroes;
using Borvane.Client.Inventory;
using Borvane.Client.Progression;
using Borvane.Client.Season;
using Borvane.Client.Services;
using Borvane.Client.Shop;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Game.Match.Maps;

namespace Borvane.Client.Lobby;

/// <summary>The player's way into a match. It also fetches the player's data after the sign-in.</summary>
public sealed partial class LobbyViewModel : PanelViewModel, IDisposable
{
    private const double SecondsToRetry = 20;

    private readonly Navigator navigator;
    private readonly ILoginService loginService = ServiceLocator.Resolve<ILoginService>();
    private readonly IStateEvents stateEvents = ServiceLocator.Resolve<IStateEvents>();
    private readonly IInventoryRepository inventory = ServiceLocator.Resolve<IInventoryRepository>();
    private readonly SessionModel session = ServiceLocator.Resolve<SessionModel>();
    private readonly PlayerLoadOutSelectionModel selection = ServiceLocator.Resolve<PlayerLoadOutSelectionModel>();
    private readonly ReactiveProperty<bool> hasMapLoaded = new();

    /// <param name="sceneDisposable">Disposed with the lobby.</param>
    public LobbyViewModel(
        Navigator navigator,
        LobbyRoutes routes,
        GenericPopupViewModel genericPopupViewModel,
        IReadOnlyReactiveProperty<DailyRewardViewModel?> dailyReward,
        CompositeDisposable sceneDisposable)
        : base(navigator)
    {
        this.navigator = navigator;
        this.genericPopupViewModel = genericPopupViewModel;
        DailyRewardRxViewModel = dailyReward;
        OpenDailyRewardCommand = new(videos.IsShowingRewardedVideo.Select(static isShowing => !isShowing));
        OpenDailyRewardCommand.Subscribe(OpenDailyReward);
        SeasonPassXpLevelViewModel = new(
            inventory, ServiceLocator.Resolve<ISeasonPassRepository>(), seasonPassService, navigator, routes.SeasonPass, replaceRoute: false);

        // Goes on while the inventory or the quests are open, because they show this data.
        Activator.IsActivated.WhereTrue()
            .Select(_ => loginService.IsLoggedIn.FirstTrue().SelectMany(_ => FetchPlayerData()))
            .Switch()
            .Listen(this, sceneDisposable, static _ => { });
        WatchSeasons(sceneDisposable);
        MenuCharacterViewModel = new(selection.SelectedHeroCharacterItemData);
        this.WhenActivated((CompositeDisposable group) =>
        {
            var errors = ServiceLocator.Resolve<ErrorMessageBroker>();
            errors.RegisterHandler<Wallet.LoginException>(HandleLoginError).AddTo(group);
            errors.RegisterHandler<ApiException>(ErrorMessageHelper.HandleApiError).AddTo(group);
            WhenThereAreHeroes().Listen(this, group, _ => HandleSetDefaultSelectedHero(inventory.Inventory.Value));
            inventory.Inventory.Listen(this, group, RememberItems);
            inventory.HeroCount.Skip(1)
                .SelectMany(_ => ServiceLocator.Resolve<IQuestService>().GetDailyQuests().AsUnit().OrExplain())
                .Listen(this, group, static _ => { });
            CheckMap();
            OpenSettingsCommand.Listen(this, group, _ => navigator.NavigateTo(routes.Settings));
            OpenPrivateMatchCommand.Listen(this, group, _ => navigator.NavigateTo(routes.PrivateMatch));
            OpenHeroRosterCommand.Listen(this, group, _ => navigator.NavigateTo(routes.HeroRoster));
            OpenInventoryCommand.Listen(this, group, _ => ServiceLocator.Resolve<IInventoryViewModel>().ShowDefaultTab());
            OpenQuestCommand.Listen(this, group, _ => navigator.NavigateTo(routes.Quest));
            OpenSeasonPassCommand.Listen(this, group, _ =>
            {
                ServiceLocator.Resolve<SeasonPassPanelViewModel>().EnableAutoSelect();
                navigator.NavigateTo(routes.SeasonPass);
            });
            OpenShopCommand.Listen(this, group, _ => ServiceLocator.Resolve<OpenShopModel>().Open(navigator));
            OfferGift(group);
            group.Add(SeasonPassXpLevelViewModel.Activator.Activate());
            FetchNextSeason(group);

            var state = ServiceLocator.Resolve<IClientStateMachine>().State;
            JoinCommand = new AsyncReactiveCommand(hasMapLoaded.CombineLatest(
                session.HasFetchedPlayerData, state, (hasMap, hasData, present) => hasMap && hasData && present == ClientState.Start)).AddTo(group);
            JoinCommand.Subscribe(GoToMatchMaking).AddTo(group);
            JoinCommand.CanExecute.WhereTrue().Take(1).Listen(this, group, _ => GoOnAlone(routes.PrivateMatch));

            // The present state is skipped: a player who comes back after a failure has read the message already.
            state.Skip(1).Where(present => present == ClientState.FailedConnectionWaitingForResponse)
                .SelectMany(_ => ErrorMessageHelper.ShowMatchError(ScriptTerms.message_error_server_disconnected))
                .Listen(this, group, _ => stateEvents.CompleteFailMatchMaking());
        });
    }

    /// <summary>Searches for a match. The command is a new one each time the lobby is shown.</summary>
    public AsyncReactiveCommand JoinCommand { get; private set; } = null!;

    public ReactiveCommand OpenSettingsCommand { get; } = new();

    public ReactiveCommand OpenPrivateMatchCommand { get; } = new();

    public ReactiveCommand OpenHeroRosterCommand { get; } = new();

    public ReactiveCommand OpenInventoryCommand { get; } = new();

    public ReactiveCommand OpenQuestCommand { get; } = new();

    public ReactiveCommand OpenSeasonPassCommand { get; } = new();

    public ReactiveCommand OpenShopCommand { get; } = new();

    /// <summary>Whether the map for matches exists.</summary>
    public IReadOnlyReactiveProperty<bool> HasMapLoaded => hasMapLoaded;

    /// <summary>Whether everything is loaded that the player needs for a match.</summary>
    public IReadOnlyReactiveProperty<bool> HasPlayerData => session.HasFetchedPlayerData;

    public MenuCharacterViewModel MenuCharacterViewModel { get; }

    /// <summary>Selects the hero that the player had last. If there is none, selects the first one.</summary>
    public static void HandleSetDefaultSelectedHero(IReadOnlyList<InventoryItem> items)
    {
        var storage = ServiceLocator.Resolve<ISaveService>();
        var last = storage.GetSelectedHeroAssetId();
        var hero = string.IsNullOrEmpty(last) ? null : items.FirstOrDefault(item => item.InventoryItemId!.Id == last);
        if (hero is null)
        {
            hero = items.FirstOrDefault(item => item.ItemData is CharacterItemData);
            if (hero is not null)
                storage.SaveSelectedHeroAssetId(hero.InventoryItemId!.Id);
        }

        StarterLoadOut.Select(hero);
    }

    /// <summary>Goes from the lobby to matchmaking, for public and private matches.</summary>
    public static IObservable<Unit> GoToMatchMaking() => Observable.Defer(() =>
    {
        ServiceLocator.Resolve<IStateEvents>().StartMatchmaking();
        Cue.Transition.Play();
        return ServiceLocator.Resolve<LoadingService>().Travel(MatchScenes.MatchMaking);
    });

    public void Dispose() => SeasonPassXpLevelViewModel.Dispose();

    private static IObservable<Unit> HandleLoginError(Wallet.LoginException error) => ServiceLocator.Resolve<ErrorPopupManager>().EnqueueError(new()
    {
        Header = ScriptTerms.title_error,
        Desc = ScriptTerms.message_error_unexpected,
        OkButtonText = ScriptTerms.btn_retry,
        PopupActions = GenericPopupActions.Close | GenericPopupActions.Ok,
        IsLocalized = true,
    }).AsUnit();

    /// <summary>
    /// Without the inventory nobody can play, so the player has to try again. If only other data is missing, the player is told
    /// once, and it is fetched later.
    /// </summary>
    private IObservable<Unit> FetchPlayerData() => Observable
        .Defer(() => ServiceLocator.Resolve<IApiService>().GetFeatureFlags())
        .SelectMany(_ => ServerApiSequenceHandler.FetchPlayerData())
        .Catch((WebRequestException error) => session.HasFetchedPlayerData.Value
            ? ErrorMessageHelper.Explain(error).SelectMany(_ => ServerApiSequenceHandler.FetchProgress().UntilAnswered(SecondsToRetry))
            : Observable.Throw<Unit>(error))
        .OrRetry();

    /// <summary>Starts a match without a player, for clients that run automatically. A code is good for one match.</summary>
    private void GoOnAlone(Route privateMatch)
    {
        if (AutorunManager.IsAutoEnabled(AutorunManager.AUTO_PUBLIC_MATCH))
        {
            JoinCommand.Execute();
        }
        else if (AutorunManager.IsAutoEnabled(AutorunManager.AUTO_PRIVATE_MATCH)
            && AutorunManager.GetMatchCode() is { } code
            && !ServiceLocator.Resolve<ISceneService>().WasLoaded(MatchScenes.Map))
        {
            privateMatch.Object.GetInChildren<PrivateMatchModelViewProvider>()!.ViewModel.JoinMatch(
                isSpectator: false,
                code,
                response => Explain(PrivateMatchTerms.GetErrorStatusTerm(response)),
                result => Explain(PrivateMatchTerms.GetErrorStatusTerm(result)));
        }

        static void Explain(string term)
        {
            if (term.Length > 0)
                ErrorMessageHelper.ShowMatchError(term).Subscribe();
        }
    }

    private IObservable<Unit> WhenThereAreHeroes() => session.HasFetchedPlayerData
        .CombineLatest(inventory.HeroCount, (hasData, heroes) => hasData && heroes > 0)
        .FirstTrue()
        .AsUnit();

    private void RememberItems(IReadOnlyList<InventoryItem> items)
    {
        var known = selection.AssetIdItemDataLookUp ??= [];
        foreach (var item in items)
        {
            if (item.ItemData is { } data)
                known.TryAdd(item.InventoryItemId!.Id, data);
        }
    }

    /// <summary>All maps are part of the program, so a missing one doesn't arrive later.</summary>
    private void CheckMap()
    {
        hasMapLoaded.Value = World.Current.Assets.All<MapData>().Any(map => map.AssetName == MatchScenes.Map);
        if (!hasMapLoaded.Value)
            World.Current.Log.Error($"The map {MatchScenes.Map} is missing, so no match can start.");
    }
}

/// <summary>The screens to which the lobby leads.</summary>
public sealed record LobbyRoutes(Route Settings, Route PrivateMatch, Route HeroRoster, Route Quest, Route SeasonPass);

/// <summary>Makes and registers the lobby's view model.</summary>
public sealed class LobbyViewModelProvider : ReactiveViewModelProvider<LobbyViewModel>
{
    private readonly CompositeDisposable sceneDisposable = [];
    private readonly QuestRedDotNotificationViewModel questNews = new();
    private LobbyViewModel? viewModel;
    private InventoryRedDotNotificationViewModel? newItems;

    public required LobbyRoutes Routes { get; init; }

    public required GenericPopupViewModelProvider GenericPopupViewModelProvider { get; init; }

    public required DailyRewardViewModelProvider DailyRewardViewModelProvider { get; init; }

    public override LobbyViewModel ViewModel => viewModel!;

    protected override void Created()
    {
        newItems = new();
        newItems.Activate(sceneDisposable);
        ServiceLocator.Register(newItems);
        questNews.Activate(sceneDisposable);
        ServiceLocator.Register(questNews);
        viewModel = new(
            Get<NavigatorViewModelProvider>()!.ViewModel,
            Routes,
            GenericPopupViewModelProvider.ViewModel,
            DailyRewardViewModelProvider.RxViewModel,
            sceneDisposable);
        ServiceLocator.Register(viewModel);
        if (PoolManager.HasInstance && !PoolManager.Instance.IsReady.Value)
            PoolManager.Instance.InstantiatePool(PoolConstants.MENU_POOL);
    }

    protected override void Destroyed()
    {
        sceneDisposable.Dispose();
        ServiceLocator.Unregister(newItems!);
        newItems!.Dispose();
        ServiceLocator.Unregister(viewModel!);
        viewModel!.Dispose();
        ServiceLocator.Unregister(questNews);
    }
}
