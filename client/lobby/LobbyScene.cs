using Borvane.Client.Heroes;
using Borvane.Client.Inventory;
using Borvane.Client.Progression;
using Borvane.Client.Rewards;
using Borvane.Client.Season;
using Borvane.Client.Services;
using Borvane.Client.Shop;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Game.Core;
using Borvane.Game.Match.Maps;

namespace Borvane.Client.Lobby;

/// <summary>Builds the lobby: the player's hero on a bench by the fountain, and around it the ways to other screens.</summary>
public static class LobbyScene
{
    public const string Name = "Lobby";

    /// <summary>South of the fountain, so that the hero looks at the player.</summary>
    private static readonly Vector3 BenchPlace = new(-1.3f, 0, -6.6f);

    /// <summary>The ways out of the lobby, from top to bottom of the signpost.</summary>
    private static readonly SignpostBoard[] Boards =
    [
        new("heroes", ScriptTerms.ui_lobby_hero_manager, lobby => lobby.OpenHeroRosterCommand),
        new(
            "inventory",
            ScriptTerms.ui_lobby_inventory,
            lobby => lobby.OpenInventoryCommand,
            () => ServiceLocator.Resolve<InventoryRedDotNotificationViewModel>().LobbyInventoryButtonRedDotNotificationViewModel),
        new("quests", ScriptTerms.ui_lobby_quests, lobby => lobby.OpenQuestCommand, ServiceLocator.Resolve<QuestRedDotNotificationViewModel>),
        new("season", ScriptTerms.ui_lobby_season_pass, lobby => lobby.OpenSeasonPassCommand),
        new("shop", ScriptTerms.ui_lobby_shop, lobby => lobby.OpenShopCommand),
    ];

    /// <summary>On the bench, at the hero's left.</summary>
    private static readonly Vector3 GiftPlace = new(0.94f, 0.35f, 0);

    private static readonly Vector3 SignpostPlace = BenchPlace + new Vector3(-1.08f, 0, -2.27f);

    private static readonly Timeline In = new Timeline(0.22f).Move<Widget>("", 0, 0.22f, (panel, part) => panel.Opacity = part);

    private static readonly Timeline Out = new Timeline(0.12f).Move<Widget>("", 0, 0.12f, (panel, part) => panel.Opacity = 1 - part);

    public static readonly SceneTemplate Scene = new(Name, Build);

    private static void Build(Scene scene)
    {
        var hero = scene.Place("hero");
        hero.LocalPosition = BenchPlace;
        var eye = scene.Place("eye");
        eye.Add(new Camera());
        eye.Add(new CameraBrain());
        eye.Add(new MenuCameraNotifier());
        var bench = scene.Place("bench shot");
        bench.LocalPosition = BenchPlace + new Vector3(0, 0.62f, 0);
        if (scene.World.Options.HasGraphics)
            AddVillage(scene);

        var place = scene.Place("lobby");
        var navigator = place.Add(new NavigatorViewModelProvider());
        var screen = place.Add(new ScreenRoot());
        var home = screen.AddLayer("home");
        var post = scene.Place("signpost");
        post.LocalPosition = SignpostPlace;
        post.LocalScale = new(0.63f);
        var player = home.Add(new Row { Gap = 10, Anchor = At.TopLeft, Offset = new(24, -22) }, "player");
        var seat = scene.Place("gift");
        seat.LocalPosition = BenchPlace + GiftPlace;
        var view = AddHome(
            home,
            player,
            BenchGift.AddTo(seat, home),
            hero.Add(new MenuCharacterView()),
            post.Add(new Signpost { Boards = Boards, Screen = home }),
            MenuShot.AddTo(bench, distance: 5.63f, pitch: 5.9f, fieldOfView: 32));
        var route = place.Add(new PanelRoute
        {
            View = view,
            Transition = home.Object.Add(new Transition { TimelineDirector = home.Object.Add(new Director()), BuildIn = In, BuildOut = Out }),
            Blend = 1,
        });
        navigator.InitialRoute = route;
        var signIn = SignIn.AddTo(screen, route, AddPage(place, "/"), AddPage(place, "/community"));
        place.Add(new NexaportConnectorViewModelProvider
        {
            ConnectRoute = signIn.PopUpRoute, Links = place.Add(new LoginLinks()), OpenNexaportUrl = AddPage(place, "/download"),
        });

        // Popups are above all full screens, whichever was built first.
        var (panels, popups) = (screen.AddLayer("panels"), screen.AddLayer("popups"));
        var questions = GenericPopup.AddTo(popups);
        ShopAlertScreen.AddTo(popups);
        var inventory = InventoryScreen.AddTo(panels, popups, questions);
        var progression = ProgressionScreens.AddTo(panels, popups, questions);
        player.AddXpLevel(progression.Levels);
        var shop = ShopScreen.AddTo(panels, questions);
        place.Add(new OpenShopModelProvider { ShopRoute = shop });
        RewardsScreen.AddTo(panels);
        var routes = new LobbyRoutes(
            Settings: SettingsScreen.AddTo(panels),
            PrivateMatch: PrivateMatchScreen.AddTo(popups),
            HeroRoster: HeroRosterScreen.AddTo(panels, HeroInfoScreen.AddTo(panels, popups, questions, route, HeroStage.AddTo(scene.Place("hero stage")))),
            Quest: progression.Quests,
            SeasonPass: progression.Season);
        view.PrivateMatchButton.Object.Get<ButtonClickAnalytics>()!.LeadTo(routes.PrivateMatch);
        view.Signpost.Destinations = [routes.HeroRoster, inventory.InventoryRoute, routes.Quest, routes.SeasonPass, shop];
        place.Add(new LobbyViewModelProvider
        {
            Routes = routes,
            GenericPopupViewModelProvider = questions,
            DailyRewardViewModelProvider = DailyRewardView.AddTo(popups),
        });
    }

    /// <summary>Adds a link to one of the platform's web pages.</summary>
    private static OpenUrl AddPage(SceneObject place, string path) =>
        place.AddChild($"page {path}").Add(new OpenUrl { DefaultUrlSettings = UrlSettings.Nexaport(path) });

    private static void AddVillage(Scene scene)
    {
        MapScene.Build(scene, MapScene.Village.Name, isWalked: false);
        scene.Place(new Bench { At = new(BenchPlace.X, BenchPlace.Z) }.Build(isSeen: true));
    }

    private static LobbyView AddHome(Widget home, Widget player, BenchGift gift, MenuCharacterView hero, Signpost signpost, VirtualCamera camera)
    {
        home.Add(new Depth());
        player.AddPlayerCard(AddPage(home.Object, "/"));
        var purse = home.AddPlayerCurrencies();
        var row = purse.Object.Get<Widget>()!;
        row.Anchor = At.TopRight;
        row.Offset = new(-24, -22);
        var settings = row.AddIconButton(Icons.Settings);
        var corner = home.Add(new Column { Gap = 14, Anchor = At.BottomRight, Offset = new(-32, 20) }, "play");
        var season = corner.AddSeasonPass(280);
        var friends = corner.AddButton(Paint.Slate, ScriptTerms.ui_lobby_custom_matches);
        friends.Width = 280;

        // Private matches need the backend.
        friends.Object.IsActive = !ProfileLoader.IsEmbedded(ProfileLoader.GetProfile());
        var play = corner.AddButton(Paint.Honey, ScriptTerms.btn_play, size: ButtonSize.Main);
        play.Width = 280;
        var status = corner.AddLabel(TextStyle.Note with { RimWidth = 2 });
        var version = home.AddLabel(TextStyle.Note with { RimWidth = 2 }, ScriptTerms.ui_lobby_version_number);
        version.Anchor = At.BottomLeft;
        version.Offset = new(24, 16);
        return home.Object.Add(new LobbyView
        {
            CanvasGroup = home.Object.Add(new WidgetGroup()),
            DefaultControl = play,
            PlayButton = play,
            SettingsButton = settings,
            PrivateMatchButton = friends,
            DownloadStatusText = status,
            Version = version,
            MenuCharacterView = hero,
            Camera = camera,
            Signpost = signpost,
            SeasonPassBtn = season,
            Gift = gift,
            CurrencyContainerView = purse,
            BackButtonHandler = home.Object.Add(new BackButtonHandler(AddHint(home))),
        });
    }

    private static Row AddHint(Widget home)
    {
        var hint = home.Add(new Row { Padding = new(24, 12), Skin = Plate.Glass, Offset = new(0, -120) }, "hint");
        hint.AddLabel(TextStyle.Row, ScriptTerms.ui_back_again);
        hint.Object.IsActive = false;
        return hint;
    }

    /// <summary>Blurs everything that is farther away than the bench.</summary>
    private sealed class Depth : Widget
    {
        private const float SharpTo = 6;

        protected override void Draw(ScreenText screen) => screen.Blur(SharpTo);
    }
}
