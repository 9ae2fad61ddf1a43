using Borvane.Client.Flow.Matchmaking;
using Borvane.Client.Flow.State;
using Borvane.Client.Heroes;
using Borvane.Client.Inventory;
using Borvane.Client.Match.Entrance;
using Borvane.Client.Progression;
using Borvane.Client.Season;
using Borvane.Client.Services;
using Borvane.Client.Services.Offline;
using Borvane.Client.Ui;
using Borvane.Game.Character;
using Borvane.Game.Core;
using PlayerProfile;
using WQZ.Audio;
using Profile = Mixed.Profile;

namespace Borvane.Client.Flow;

/// <summary>Registers the services that only a client needs before the first scene, and starts its state machine.</summary>
public static class ClientModelServiceBootStrap
{
    public static void Initialize()
    {
        if (!ServiceLocator.Exists<ISceneService>())
            ServiceLocator.Register<ISceneService>(new SceneService());

        ServiceLocator.Register<ISaveService>(new SaveService());
        ServiceLocator.Register(new AudioPositionModel());
        ServiceLocator.Register(new ErrorMessageBroker());
        ServiceLocator.Register(new LoadingService());
        ServiceLocator.Register(new MenuCameraModel());
        ServiceLocator.Register(new TransportModel());
        ServiceLocator.Register(new PlatformModel());

        // There are no rewarded videos, unless a model for them was registered before.
        if (!ServiceLocator.Exists<IRewardedVideoModel>())
            ServiceLocator.Register<IRewardedVideoModel>(new RewardedVideoModel(new ReactiveProperty<bool>()));

        RegisterControls(World.Current);
        RegisterPools();

        var stateEvents = new StateEvents();
        ServiceLocator.Register<IStateEvents>(stateEvents);
        ServiceLocator.Register<IGameServerManager>(new GameServerManager(stateEvents));
        RegisterAccount(stateEvents, ProfileLoader.GetProfile());

        var machine = new ClientStateMachine(new StateFactory(stateEvents, new ActionFactory(stateEvents, ServiceLocator.Resolve<ISceneService>())));
        ServiceLocator.Register<IClientStateMachine>(machine);
        machine.Start();
    }

    /// <summary>Registers the pools of view models for the lists of screens.</summary>
    private static void RegisterPools()
    {
        ServiceLocator.Register(new ObjectPool<InventoryItemViewModel>(() => new()));
        ServiceLocator.Register(new ObjectPool<HeroRosterProfileViewModel>(() => new()));
        ServiceLocator.Register(new ObjectPool<RedDotNotificationItemViewModel>(() => new()));
        ServiceLocator.Register(new ObjectPool<QuestEntryViewModel>(() => new()));
        ServiceLocator.Register(new ObjectPool<PlayerProgressionEntryViewModel>(() => new()));
        ServiceLocator.Register(new ObjectPool<SeasonPassEntryViewModel>(() => new()));
    }

    /// <summary>Registers the player's account, and the services of the backend or their offline replacements.</summary>
    private static void RegisterAccount(IStateEvents stateEvents, Profile profile)
    {
        var session = new SessionModel();
        ServiceLocator.Register(session);
        var token = new AccessTokenModel();
        ServiceLocator.Register(token);
        var progress = new PlayerSessionModel();
        ServiceLocator.Register<IPlayerSessionModel>(progress);
        ServiceLocator.Register<IFtueService>(new FtueService(progress));
        ServiceLocator.Register<IInventoryRepository>(new InventoryRepository(progress));
        ServiceLocator.Register(new PlayerLoadOutSelectionModel(session.ConnectedAccount, session.SessionId));
        ServiceLocator.Register(new HeroRosterInfoModel());
        if (ProfileLoader.IsEmbedded(profile))
        {
            // Without a backend there is no sign-in, so a fixed token replaces it.
            token.SetAccessToken(new() { WalletAddress = "offline" });
            RegisterOfflineServices(stateEvents);
        }
        else
        {
            RegisterServices(profile);
        }

        var api = ServiceLocator.Resolve<IApiService>();
        ServiceLocator.Register<ILoginService>(new LoginService(api, session));
        ServiceLocator.Register<IPlayerProfileRepository>(new PlayerProfileRepository(api));
    }

    private static void RegisterOfflineServices(IStateEvents stateEvents)
    {
        ServiceLocator.Register<IApiService>(new EmbeddedApiService());
        ServiceLocator.Register<IMatchmakingApi>(new EmbeddedMatchmakingApi(stateEvents));
        ServiceLocator.Register<ICraftingService>(new EmbeddedCraftingService());
        ServiceLocator.Register<IQuestService>(new EmbeddedQuestService());
        ServiceLocator.Register<IShopService>(new ShopService(new EmbeddedBorvaneShopService()));
    }

    private static void RegisterServices(Profile profile)
    {
        if (!ServiceLocator.Exists<IWebService>())
            ServiceLocator.Register<IWebService>(new WebService());

        var web = ServiceLocator.Resolve<IWebService>();
        ServiceLocator.Register<IApiService>(new ApiService(web, profile));
        ServiceLocator.Register<IMatchmakingApi>(new MatchmakingApi(web));
        ServiceLocator.Register<ICraftingService>(new CraftingService(web, profile));
        ServiceLocator.Register<IQuestService>(new QuestService(web, profile));
        ServiceLocator.Register<IShopService>(new ShopService(new BorvaneShopService(web, profile)));
    }

    private static void RegisterControls(World world)
    {
        var model = new InputModel();
        var controls = new ActionMap<InputAction>(world.Input, world.Assets.Get<InputBindings>("controls"));
        controls.LastActive.Subscribe(device => model.IsControllerActive.Value = device == InputDevice.Gamepad);
        model.IsMouseFiringEnabled.Subscribe(isEnabled => controls.ReadsMouse = isEnabled);
        world.Selection.Keys = new SelectionKeys<InputAction>(
            controls, InputAction.UIHorizontal, InputAction.UIVertical, InputAction.UISubmit, InputAction.UICancel);
        ServiceLocator.Register(model);
        ServiceLocator.Register(controls);
    }
}
