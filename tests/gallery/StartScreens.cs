using System.Reactive.Disposables;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;
using Borvane.Engine;
using Borvane.Game.Core;
using Date;
using PlayerProfile;
using WQZ;

namespace Borvane.Tests.Gallery;

/// <summary>The first screens of the game: loading, the sign-in, and the player's card.</summary>
internal static class StartScreens
{
    public static void BuildLoading(ScreenRoot root)
    {
        var service = new LoadingService();
        ServiceLocator.Register(service);
        service.IsShowing.Value = true;
        service.ShowLoadingScreen(SceneLoadMode.Additive, new ReactiveProperty<float>(0.64f)).Subscribe();
        LoadingStreet.AddTo(root.Object);
        LoadingScreen.AddTo(root);
        root.Object.Add(new LoadingViewModelProvider { Transition = new EmptyTransition() });
    }

    public static void BuildSignIn(ScreenRoot root)
    {
        Register();
        ServiceLocator.Register(new AccessTokenModel());
        var navigator = root.Object.Add(new NavigatorViewModelProvider());
        var lobby = root.Object.Add(new PanelRoute { View = root.Add(new Stack(), "lobby").Object.Add(new EmptyReactiveView()) });
        var page = root.Object.Add(new OpenUrl { DefaultUrlSettings = new("https://nexaport.example/") });
        navigator.InitialRoute = SignIn.AddTo(root, lobby, page, page).PopUpRoute;
    }

    /// <summary>The player's card at the upper edge of the lobby.</summary>
    public static void BuildPlayer(ScreenRoot root)
    {
        Register();
        root.Object.Add(new NavigatorViewModelProvider());
        var top = root.Add(new Row { Width = Length.Fill, Anchor = At.Top, Padding = new(32, 24), Gap = 20 });
        top.AddPlayerCard(root.Object.Add(new OpenUrl { DefaultUrlSettings = new("https://nexaport.example/") }));
        var tabs = top.Add(new Row { Gap = 8 });
        var group = tabs.Object.Add(new ToggleGroup());
        tabs.AddTabUi(ItemPictures.Sign("inventory"), "ui_inventory_tab_perks", group).Toggle.IsOn = true;
        tabs.AddTabUi(ItemPictures.Sign("heroes"), "ui_title_hero_roster", group).RedDotNotificationView.SetHaveNotifications(true);
        top.Add(new Stack { Width = Length.Fill });
        var time = top.AddLabel(TextStyle.Row);
        var timer = time.Object.Add(new TimerUi { TimerText = time });
        var currencies = top.AddCurrencies(Samples.Item("currency_soft").ItemId, Samples.Item("currency_hard").ItemId);
        root.Object.Add(new Opening(group =>
        {
            timer.Initialize(DateTimeUtility.EpochSecondTimeNow + 18760, group);
            currencies.Initialize(new ReactiveProperty<IReadOnlyList<InventoryItem>>(
                [Own("currency_soft", 2450), Own("currency_hard", 180)]), group);
        }));
    }

    private static InventoryItemParts Own(string id, int quantity) => new() { PartsData = (PartsData)Samples.Item(id), Quantity = quantity };

    private static void Register()
    {
        var session = new SessionModel();
        session.SetConnectedAccount("0x8f03a7d17be4c2d1");
        ServiceLocator.Register(session);
        ServiceLocator.Register(new PlatformModel());
        ServiceLocator.Register(new NexaportConnectorViewModel(new Navigator(), new EmptyRoute(), new OpenUrl { DefaultUrlSettings = new("") }));
        ServiceLocator.Register<ILoginService>(new StandInLogin());
        ServiceLocator.Register<IPlayerProfileRepository>(new KnownPlayer());
        ServiceLocator.Register<IItemRepository>(World.Current.Assets.All<ItemRepository>().First());
    }

    private sealed class Opening(Action<CompositeDisposable> open) : Component
    {
        protected override void Started() => open(Subscriptions);
    }

    private sealed class KnownPlayer : IPlayerProfileRepository
    {
        public IReactiveProperty<Profile> Profile { get; } = new ReactiveProperty<Profile>(new() { PlayerName = "Pepperjack", HasProfile = true, Tag = 421 });

        public IObservable<Profile> FetchPlayerProfile(string walletAddress) => Profile;
    }
}
