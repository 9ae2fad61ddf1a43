using System.Reactive.Disposables;
using System.Reactive.Linq;
using Borvane.Client.Progression;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Engine;
using Borvane.Tests.Engine;
using WQZ;

namespace Borvane.Tests.Client;

/// <summary>Small parts of screens: countdowns, red dots, hints.</summary>
public sealed class SmallPartTests : IDisposable
{
    private readonly World world = AssetSamples.World(("texts/en.json", """
        {
          "ui_timer_day_hour_minute": "{0}d {1}h {2}m",
          "ui_timer_day_hour_minute_second": "{0}d {1}h {2}m {3}s",
          "ui_timer_hour_minute": "{0}h {1}m",
          "ui_timer_hour_minute_second": "{0}h {1}m {2}s"
        }
        """));

    private readonly CompositeDisposable group = [];

    public void Dispose() => world.Dispose();

    [Fact]
    public void Rows_returned_to_the_pool_are_hidden_and_reused_first()
    {
        var list = new SceneObject("list");
        var pool = new SceneComponentPool<Label>(parent => parent.AddChild("row").Add(new Label()), list);
        var (first, second) = (pool.Get(), pool.Get());
        Assert.Equal((true, true, list), (first.Object.IsActive, second.Object.IsActive, first.Object.Parent));

        pool.Release(first);
        Assert.False(first.Object.IsActive);
        Assert.Throws<InvalidOperationException>(() => pool.Release(first));
        Assert.Same(first, pool.Get());
        Assert.True(first.Object.IsActive);
    }

    [Theory]
    [InlineData(90061, false, "1d 01h 01m 01s")]
    [InlineData(90061, true, "1d 01h 02m")]
    [InlineData(0.5, false, "00h 00m 00s")]
    [InlineData(59, true, "00h 01m")]
    [InlineData(3570, true, "01h 00m")]
    [InlineData(86399, true, "1d 00h 00m")]
    [InlineData(0, false, "-")]
    [InlineData(-5, true, "-")]
    public void A_countdown_shows_the_remaining_time(double seconds, bool excludeSeconds, string shown)
    {
        var timer = Count(seconds, excludeSeconds);

        Assert.Equal(shown, timer.TimerText.Text);
    }

    [Fact]
    public void A_countdown_runs_until_its_owner_stops_it()
    {
        var timer = Count(2.5, excludeSeconds: false);
        Assert.Equal(["00h 00m 01s", "00h 00m 00s", "-"], Enumerable.Range(0, 3).Select(_ => Next()));

        world.Run(() => timer.Initialize(Now + 9, group));
        group.Clear();
        Assert.Equal("00h 00m 09s", Next());

        string Next()
        {
            world.Step(1);
            return timer.TimerText.Text;
        }
    }

    [Fact]
    public void A_tab_has_a_red_dot_until_all_of_its_items_were_seen()
    {
        var tab = new RedDotNotificationGroupViewModel();
        var items = new[] { "old", "new", "newer" }.Select(id => (Id: id, Item: new RedDotNotificationItemViewModel())).ToArray();
        IPlayerSessionModel? player = null;
        world.Run(() =>
        {
            ServiceLocator.Register<ISaveService>(new SaveService());
            ServiceLocator.Register<IPlayerSessionModel>(player = new PlayerSessionModel());
            player.SetItemViewed("viewed_inventory_items", "old");
            foreach (var (id, item) in items)
                item.Initialize(RedDotNotificationItemViewModel.Category.InventoryItems, id, group);

            tab.Initialize(group, [.. items.Select(item => item.Item)]);
        });

        Assert.Equal([true, false, false], items.Select(item => item.Item.Viewed.Value));
        Assert.Equal([false, true], items.Skip(1).Select(item =>
        {
            item.Item.ViewedCommand.Execute();
            return tab.Viewed.Value;
        }));
        Assert.True(player!.GetItemViewed("viewed_inventory_items", "newer"));

        tab.Initialize(group, []);
        Assert.True(tab.Viewed.Value);
    }

    [Fact]
    public void The_topmost_screen_is_usable_again_when_an_overlay_closes()
    {
        var layers = new[] { Layer(isShown: true), Layer(isShown: true), Layer(isShown: false) };
        var overlays = new Navigator();
        var overlay = new OverlayViewModel(Layer(isShown: false));
        for (var round = 0; round < 2; round++)
        {
            world.Run(() => overlay.Show(overlays, layers));
            Run();
            Assert.Equal([true, false, false], layers.Select(layer => layer.View.IsInteractable));
            Assert.True(overlay.IsShowing.Value);

            // Hiding works without a subscription to its result.
            world.Run(() => overlay.Hide(overlays, [null, .. layers]));
            Run();
            Assert.Equal([true, true, false], layers.Select(layer => layer.View.IsInteractable));
            Assert.Equal((false, 0), (overlay.IsShowing.Value, overlays.NavigationStackCount));
        }
    }

    [Fact]
    public void An_overlay_that_is_reopened_while_closing_keeps_the_screen_below_disabled()
    {
        var below = Layer(isShown: true);
        var overlays = new Navigator();
        var overlay = new OverlayViewModel(Layer(isShown: false));
        world.Run(() => overlay.Show(overlays, [below]));
        Run();
        world.Run(() =>
        {
            overlay.Hide(overlays, [below]);
            overlay.Show(overlays, [below]);
        });
        Run();
        Assert.Equal((true, false, 1), (overlay.IsShowing.Value, below.View.IsInteractable, overlays.NavigationStackCount));

        world.Run(() => overlay.Hide(overlays, [below]));
        Run();
        Assert.Equal((false, true), (overlay.IsShowing.Value, below.View.IsInteractable));
    }

    [Fact]
    public void All_tabs_are_off_when_their_screen_is_shown_again()
    {
        var (first, second) = world.Run(() =>
        {
            var bar = world.Place(new SceneObject("bar"));
            var group = bar.Add(new ToggleGroup());
            var row = bar.Add(new Row());
            return (Add("first"), Add("second"));

            TabUi Add(string name)
            {
                var tab = row.AddSmallTab(text: name, group: group);
                return tab.Object.Add(new TabUi { Toggle = tab, RedDotNotificationView = tab.AddRedDot() });
            }
        });
        world.Run(() => first.Toggle.IsOn = true);
        world.Run(() => first.Toggle.IsOn = false);
        Assert.True(first.IsOn.Value);

        world.Run(() => first.Object.Parent!.IsActive = false);
        world.Run(() => first.Object.Parent!.IsActive = true);
        Assert.Equal((false, false), (first.IsOn.Value, second.IsOn.Value));
    }

    [Fact]
    public void A_confirmed_hint_is_not_shown_after_a_restart()
    {
        var seen = NewHints();
        world.Run(() => seen.AddState(MetaState.Crafting));

        Assert.Equal(
            [true, false, false, true],
            new[] { MetaState.Crafting, MetaState.AboutPerks, MetaState.Crafting | MetaState.AboutPerks, default }.Select(NewHints().IsStateSet));
    }

    private FtueService NewHints() => world.Run(() =>
    {
        ServiceLocator.Register<ISaveService>(new SaveService());
        return new FtueService(new PlayerSessionModel());
    });

    private void Run()
    {
        for (var step = 0; step < 5; step++)
            world.Step(0.1);
    }

    private Route Layer(bool isShown) => world.Run(() =>
    {
        var place = world.Place(new SceneObject("layer"));
        var route = place.Add(new OverlayRoute { View = place.AddChild("view").Add(new EmptyReactiveView()) });
        if (isShown)
        {
            route.ActivateView();
            route.EnableViewInteraction();
        }

        return route;
    });

    private double Now => (world.Clock.UtcNow - DateTime.UnixEpoch).TotalSeconds;

    private TimerUi Count(double seconds, bool excludeSeconds) => world.Run(() =>
    {
        var label = world.Place(new SceneObject("timer")).Add(new Label());
        var timer = label.Object.Add(new TimerUi { TimerText = label, ExcludeSeconds = excludeSeconds });
        timer.Initialize(Now + seconds, group);
        return timer;
    });
}
