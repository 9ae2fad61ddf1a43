using Borvane.Client.Ui;
using Borvane.Engine;

namespace Borvane.Tests.Client;

/// <summary>A home screen and a shop, which are built and used like the game's screens.</summary>
public sealed class PanelTests : IDisposable
{
    private readonly World world = new();
    private readonly TestKeys player;
    private readonly SceneObject root = new("Screens");
    private readonly HomeView home;
    private readonly ShopView shop;

    public PanelTests()
    {
        player = new(world);
        (home, shop) = world.Run(() =>
        {
            root.Add(new ScreenRoot());
            root.Add(new SelectionService());
            var navigator = root.Add(new NavigatorViewModelProvider());
            var (shop, shopRoute) = Shop(root.AddChild("Shop"), navigator.ViewModel);
            var (home, homeRoute) = Home(root.AddChild("Home"), navigator.ViewModel, shopRoute);
            navigator.InitialRoute = homeRoute;
            world.Place(root);
            return (home, shop);
        });
        Wait();
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void Keys_open_a_screen_and_going_back_selects_the_same_button_again()
    {
        Assert.Equal(home.Play.Object, world.Selection.Selected);

        player.Steer(-Vector2.UnitY);
        player.Submit();
        Wait();
        Assert.Equal((false, true), (home.IsActivated, shop.IsActivated));
        Assert.Equal(shop.Buy.Object, world.Selection.Selected);
        Assert.Equal("3", shop.Coins.Text);

        player.Submit();
        Assert.Equal("2", shop.Coins.Text);

        player.Cancel();
        Wait();
        Assert.Equal((true, false), (home.IsActivated, shop.IsActivated));
        Assert.Equal(home.Shop.Object, world.Selection.Selected);
    }

    [Fact]
    public void A_screen_takes_no_clicks_during_its_transitions()
    {
        player.Click(home.Shop.Area.Middle);
        player.Click(home.Shop.Area.Middle);
        Wait();
        Assert.True(shop.IsActivated);

        player.Click(shop.Close.Area.Middle);
        player.Click(shop.Buy.Area.Middle);
        Wait();
        Assert.Equal("3", shop.Coins.Text);
        Assert.True(home.IsInteractable);
    }

    [Fact]
    public void A_click_on_an_empty_place_keeps_the_selection()
    {
        player.Steer(-Vector2.UnitY);
        player.Click(new(1, 1));

        Assert.Equal(home.Shop.Object, world.Selection.Selected);
    }

    private void Wait()
    {
        for (var i = 0; i < 30; i++)
            world.Step(0.05);
    }

    private static (HomeView View, PanelRoute Route) Home(SceneObject place, Navigator navigator, Route shop)
    {
        place.Add(new HomeProvider { Navigator = navigator, Shop = shop });
        var column = place.AddChild("Content").Add(new Column { Gap = 10 });
        var play = column.Add(new Button { Width = 200, Height = 50 }, "Play");
        var view = column.Object.Add(new HomeView
        {
            CanvasGroup = column.Object.Add(new WidgetGroup()),
            DefaultControl = play,
            Play = play,
            Shop = column.Add(new Button { Width = 200, Height = 50 }, "Shop"),
            AutoRecoverSelection = true,
        });
        return (view, place.Add(new PanelRoute { View = view, Transition = Rise(column.Object) }));
    }

    private static (ShopView View, PanelRoute Route) Shop(SceneObject place, Navigator navigator)
    {
        place.Add(new ShopProvider { Navigator = navigator });
        var column = place.AddChild("Content").Add(new Column { Gap = 10 });
        var close = column.Add(new Button { Width = 50, Height = 50 }, "Close");
        var buy = column.Add(new Button { Width = 200, Height = 50 }, "Buy");
        var view = column.Object.Add(new ShopView
        {
            CanvasGroup = column.Object.Add(new WidgetGroup()),
            DefaultControl = buy,
            CloseButton = close,
            Close = close,
            Buy = buy,
            Coins = column.Add(new Label(), "Coins"),
        });
        return (view, place.Add(new PanelRoute { View = view, Transition = Rise(column.Object) }));
    }

    private static Transition Rise(SceneObject content) => content.Add(new Transition
    {
        TimelineDirector = content.Add(new Director()),
        BuildIn = new Timeline(0.22f)
            .Move<WidgetGroup>("", 0, 0.22f, (group, part) => group.Opacity = part)
            .Move<Widget>("", 0, 0.22f, (widget, part) => widget.Shift = new(0, -24 * (1 - part))),
        BuildOut = new Timeline(0.12f).Move<WidgetGroup>("", 0, 0.12f, (group, part) => group.Opacity = 1 - part),
    });

    private sealed class HomeViewModel(Navigator navigator, IRoute shop)
    {
        public void OpenShop() => navigator.NavigateTo(shop);
    }

    private sealed class HomeProvider : ReactiveViewModelProvider<HomeViewModel>
    {
        public required Navigator Navigator { get; init; }

        public required Route Shop { get; init; }

        public override HomeViewModel ViewModel => field ??= new(Navigator, Shop);
    }

    private sealed class HomeView : StaticSelectableView<HomeViewModel>
    {
        public required Button Play { get; init; }

        public required Button Shop { get; init; }

        protected override void Created()
        {
            base.Created();
            WhenActivated((home, group) => Shop.Clicked.Subscribe(_ => home.OpenShop()).AddTo(group));
        }
    }

    private sealed class ShopViewModel(Navigator navigator) : PanelViewModel(navigator)
    {
        public ReactiveProperty<int> Coins { get; } = new(3);
    }

    private sealed class ShopProvider : ReactiveViewModelProvider<ShopViewModel>
    {
        public required Navigator Navigator { get; init; }

        public override ShopViewModel ViewModel => field ??= new(Navigator);
    }

    private sealed class ShopView : PanelView<ShopViewModel>
    {
        public required Button Close { get; init; }

        public required Button Buy { get; init; }

        public required Label Coins { get; init; }

        protected override void Created()
        {
            base.Created();
            WhenActivated((shop, group) =>
            {
                shop.Coins.SubscribeToText(Coins).AddTo(group);
                Buy.Clicked.Subscribe(_ => shop.Coins.Value--).AddTo(group);
            });
        }
    }
}
