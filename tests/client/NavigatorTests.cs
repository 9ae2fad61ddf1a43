using System.Reactive;
using System.Reactive.Linq;
using Borvane.Client.Ui;

namespace Borvane.Tests.Client;

public sealed class NavigatorTests : IDisposable
{
    private readonly TestScreens screens = new();
    private readonly List<string> events = [];

    public void Dispose() => screens.Dispose();

    [Theory]
    [InlineData(0, "A|A|A|A|A B|B|B|B|B*")]
    [InlineData(0.5f, "A|A|A B|A B|A B|B|B*|B*|B*")]
    [InlineData(1, "A B|A B|A B|A B|A B|B*|B*|B*|B*")]
    public void The_blend_of_a_panel_defines_how_early_it_opens(float blend, string frames)
    {
        var a = screens.Panel("A");
        var b = screens.Panel("B", blend);
        screens.Do(navigator => navigator.NavigateTo(a));
        screens.Settle();
        Assert.Equal("A*", screens.Seen);

        var seen = new List<string>();
        screens.Do(navigator => navigator.NavigateTo(b));
        for (var frame = 0; frame < 9; frame++)
        {
            seen.Add(screens.Seen);
            screens.Step();
        }

        Assert.Equal(frames, string.Join('|', seen));
    }

    [Fact]
    public void Navigations_change_the_stack_at_once_and_run_one_after_the_other()
    {
        var (a, b, c) = (screens.Panel("A"), screens.Panel("B"), screens.PopUp("C"));
        screens.Navigator.LastCompletedRoute.Subscribe(route => events.Add($"last {route}"));
        screens.Do(navigator =>
        {
            Record("a", navigator.NavigateTo(a));
            Record("b", navigator.NavigateTo(b));
            Record("c", navigator.NavigateTo(c));
            Record("c again", navigator.NavigateTo(c));
        });

        Assert.Equal((c, 3), (screens.Navigator.CurrentRoute.Value, screens.Navigator.NavigationStackCount));
        Assert.Equal(["c again completes"], events);
        screens.Settle();
        Assert.Equal("B C*", screens.Seen);
        Assert.Equal(
            ["c again completes", "last A.PanelRoute", "a", "a completes", "last B.PanelRoute", "b", "b completes", "last C.PopUpRoute", "c", "c completes"],
            events);
    }

    [Fact]
    public void Only_the_last_popup_and_the_panel_below_it_are_visible()
    {
        var (home, question, error) = (screens.Panel("Home"), screens.PopUp("Question"), screens.PopUp("Error"));

        Assert.Equal("Home*", After(navigator => navigator.NavigateTo(home)));
        Assert.Equal("Home Question*", After(navigator => navigator.NavigateTo(question)));
        Assert.Equal("Home Error*", After(navigator => navigator.NavigateTo(error)));
        Assert.Equal("Home Question*", After(navigator => navigator.NavigateBack()));
        Assert.Equal("Home*", After(navigator => navigator.NavigateBack()));
        Assert.Equal("Home*", After(navigator => navigator.NavigateBack()));
    }

    [Fact]
    public void Going_back_to_a_popup_also_shows_the_panel_below_it_again()
    {
        var (home, item, shop, error) = (screens.Panel("Home"), screens.PopUp("Item"), screens.Panel("Shop"), screens.PopUp("Error"));
        After(navigator => navigator.NavigateTo(home));

        Assert.Equal("Home Item*", After(navigator => navigator.NavigateTo(item)));
        Assert.Equal("Shop*", After(navigator => navigator.NavigateTo(shop)));
        Assert.Equal("Shop Error*", After(navigator => navigator.NavigateTo(error)));
        Assert.Equal("Shop*", After(navigator => navigator.NavigateBack()));
        Assert.Equal("Home Item*", After(navigator => navigator.NavigateBack()));
        Assert.Equal("Home*", After(navigator => navigator.NavigateBack()));
    }

    [Fact]
    public void Navigations_requested_in_one_frame_have_the_same_result_as_one_by_one()
    {
        var (a, b, c) = (screens.Panel("A", blend: 1, leaves: 2), screens.Panel("B", blend: 1), screens.PopUp("C"));

        Assert.Equal("A C*", After(navigator =>
        {
            navigator.NavigateTo(a);
            navigator.NavigateTo(c);
        }));
        Assert.Equal("A*", After(navigator =>
        {
            navigator.NavigateBack();
            navigator.NavigateTo(b);
            navigator.NavigateBack();
        }));
        Assert.Equal("B*", After(navigator =>
        {
            navigator.NavigateTo(c);
            navigator.NavigateToAndReplace(b);
        }));
    }

    [Fact]
    public void Going_back_leaves_a_screen_at_once_after_a_popup_above_it_has_reopened_it()
    {
        var (home, shop, alert) = (screens.Panel("Home", blend: 1), screens.Panel("Shop", blend: 1), screens.PopUp("Alert"));
        foreach (var route in new Route[] { home, shop, alert })
            After(navigator => navigator.NavigateTo(route));

        Assert.Equal("Shop*", After(navigator => navigator.NavigateToAndReplace(shop)));
        Assert.Equal("Home*", After(navigator => navigator.NavigateBack()));

        After(navigator => navigator.NavigateTo(alert));
        Assert.Equal("Home*", After(navigator => navigator.NavigateTo(home)));
        Assert.Equal("Home Alert*", After(navigator => navigator.NavigateBack()));
        Assert.Equal("Home*", After(navigator => navigator.NavigateBack()));
    }

    [Fact]
    public void Going_back_skips_replaced_screens_and_the_lowest_screen_stays()
    {
        var (home, shop, level) = (screens.Panel("Home"), screens.Panel("Shop"), screens.PopUp("Level"));

        Assert.Equal("Home*", After(navigator => navigator.NavigateToAndReplace(home)));
        Assert.Equal("Home Level*", After(navigator => navigator.NavigateToAndReplace(level)));
        Assert.Equal("Shop*", After(navigator => navigator.NavigateToAndReplace(shop)));
        Assert.Equal("Home*", After(navigator => navigator.NavigateBack()));
        Assert.Equal(1, screens.Navigator.NavigationStackCount);
    }

    [Fact]
    public void A_reset_closes_all_screens_and_later_navigations_wait_for_it()
    {
        var (home, shop, login, error) = (screens.Panel("Home"), screens.Panel("Shop"), screens.Panel("Login"), screens.PopUp("Error"));
        After(navigator =>
        {
            navigator.NavigateTo(home);
            navigator.NavigateTo(shop);
        });

        screens.Do(navigator => Record("login", navigator.NavigateAndReset(login)));
        screens.Step();
        screens.Do(navigator => Record("error", navigator.NavigateTo(error)));
        Assert.Equal(shop, screens.Navigator.CurrentRoute.Value);
        screens.Settle();

        Assert.Equal(("Login Error*", 2), (screens.Seen, screens.Navigator.NavigationStackCount));
        Assert.Equal(["login", "login completes", "error", "error completes"], events);
        Assert.Equal("", After(navigator => navigator.NavigateAndReset()));
        Assert.Equal("Shop*", After(navigator => navigator.NavigateTo(shop)));
        Assert.Equal("Shop*", After(navigator =>
        {
            navigator.Reset();
            navigator.NavigateTo(shop);
        }));
        Assert.Empty(screens.Errors);
    }

    /// <summary>Screens are requested at random frames, also during transitions.</summary>
    [Fact]
    public void After_any_sequence_of_navigations_only_the_last_screen_is_left()
    {
        for (var seed = 0; seed < 300; seed++)
        {
            using var any = new TestScreens();
            Route[] routes = [any.Panel("Home"), any.Panel("Shop", blend: 1), any.Panel("Quests", leaves: 0.6f), any.PopUp("Question"), any.PopUp("Error")];
            var random = new Random(seed);
            for (var step = 0; step < 8; step++)
            {
                var route = routes[random.Next(routes.Length)];
                any.Do(navigator => _ = random.Next(6) switch
                {
                    0 => navigator.NavigateTo(route),
                    1 => navigator.NavigateBack(),
                    2 => navigator.NavigateToAndReplace(route),
                    3 => navigator.NavigateInterruptTo(route),
                    4 => navigator.NavigateAndReset(route),
                    _ => navigator.Close(route),
                });
                any.Step(random.Next(8));
            }

            any.Settle();
            var top = any.Navigator.CurrentRoute.Value as Route;
            var seen = any.Seen.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            Assert.True(
                seen.Where(name => name.EndsWith('*')).SequenceEqual(top is null ? [] : [$"{top.Object.Name}*"]) && seen.Length <= (top is PopUpRoute ? 2 : 1),
                $"Seed {seed}: the current screen is {top}, but {any.Seen} is visible");
        }
    }

    [Fact]
    public void A_screen_that_fails_is_reported_and_the_next_one_still_opens()
    {
        var (home, broken, shop) = (screens.Panel("Home"), screens.Panel("Broken", moves: "Title"), screens.Panel("Shop"));
        After(navigator => navigator.NavigateTo(home));

        screens.Do(navigator =>
        {
            navigator.NavigateTo(broken).Subscribe(_ => events.Add("opened"), error => events.Add(error.Message));
            Record("shop", navigator.NavigateTo(shop));
        });
        screens.Settle();

        Assert.Equal(["A timeline moves 'Title' below 'View', but there is no such object.", "shop", "shop completes"], events);
        Assert.Equal("Shop*", screens.Seen);
        Assert.Contains("'Title'", Assert.Single(screens.Errors));
    }

    [Fact]
    public void A_screen_without_a_view_model_does_not_block_the_next_one()
    {
        var (home, broken, shop) = (screens.Panel("Home"), screens.Panel("Broken", blend: 1), screens.Panel("Shop"));
        screens.World.Run(() => broken.Object.Add(new BrokenProvider()));
        After(navigator => navigator.NavigateTo(home));
        After(navigator => navigator.NavigateTo(broken));

        Assert.Equal("Shop*", After(navigator => navigator.NavigateTo(shop)));
        Assert.Contains("no service", screens.Errors[0]);
    }

    [Fact]
    public void A_screen_closed_below_others_is_skipped_when_going_back()
    {
        var (home, item, shop, error) = (screens.Panel("Home"), screens.PopUp("Item"), screens.Panel("Shop"), screens.PopUp("Error"));
        foreach (var route in new Route[] { home, item, shop, error })
            After(navigator => navigator.NavigateTo(route));

        Assert.Equal("Shop Error*", After(navigator => navigator.Close(item)));
        Assert.Equal("Error*", After(navigator => navigator.Close(shop)));
        Assert.Equal("Home*", After(navigator => navigator.NavigateBack()));
        Assert.Equal("", After(navigator => navigator.Close(home)));
    }

    [Theory]
    [InlineData(true, "Shop")]
    [InlineData(false, "Home")]
    public void An_interrupting_navigation_ends_the_running_transition_at_once(bool endsBoth, string seen)
    {
        var (home, shop, quests) = (screens.Panel("Home"), screens.Panel("Shop"), screens.Panel("Quests"));
        After(navigator => navigator.NavigateTo(home));
        screens.Do(navigator => navigator.NavigateTo(shop));
        screens.Step();
        Assert.Equal("Home", screens.Seen);

        screens.Do(navigator => _ = endsBoth ? navigator.NavigateInterruptTo(quests) : navigator.NavigateInterruptIncomingTo(quests));

        Assert.Equal(seen, screens.Seen);
        screens.Settle();
        Assert.Equal("Quests*", screens.Seen);
    }

    [Fact]
    public void A_queued_transition_can_be_interrupted_too()
    {
        var (home, shop, quests) = (screens.Panel("Home"), screens.Panel("Shop"), screens.Panel("Quests"));
        screens.Do(navigator =>
        {
            navigator.NavigateTo(home);
            navigator.NavigateTo(shop);
            navigator.NavigateInterruptTo(quests);
        });
        screens.Step(4);
        Assert.Equal("Home", screens.Seen);
        screens.Step();
        Assert.Equal("Shop", screens.Seen);
        screens.Settle();
        Assert.Equal("Quests*", screens.Seen);
    }

    [Theory]
    [InlineData(false, 5)]
    [InlineData(true, 8)]
    public void A_panel_can_play_its_transition_again_when_the_popup_above_it_closes(bool comesAgain, int frames)
    {
        var (home, question) = (screens.Panel("Home", comesAgain: comesAgain), screens.PopUp("Question"));
        After(navigator => navigator.NavigateTo(home));
        After(navigator => navigator.NavigateTo(question));
        screens.Do(navigator => navigator.NavigateBack());

        screens.Step(frames - 1);
        Assert.False(home.View.IsInteractable);
        screens.Step();
        Assert.Equal("Home*", screens.Seen);
    }

    [Fact]
    public void The_transition_of_an_overlay_can_only_be_completed_as_a_whole()
    {
        var overlay = screens.Overlay("Wait");
        screens.Do(navigator => navigator.NavigateTo(overlay));
        screens.World.Run(overlay.CompleteIncomingTransition);
        screens.Step(2);
        Assert.Equal("Wait", screens.Seen);
        screens.World.Run(overlay.CompleteTransition);
        Assert.Equal("Wait*", screens.Seen);

        screens.Do(navigator => navigator.Close(overlay));
        screens.World.Run(overlay.CompleteOutgoingTransition);
        Assert.Equal("Wait", screens.Seen);
        screens.World.Run(overlay.CompleteTransition);
        Assert.Equal("", screens.Seen);
    }

    [Fact]
    public void A_destroyed_navigator_emits_nothing()
    {
        var (home, shop) = (screens.Panel("Home"), screens.Panel("Shop"));
        screens.Do(navigator =>
        {
            Record("home", navigator.NavigateTo(home));
            Record("shop", navigator.NavigateTo(shop));
        });
        screens.Step();
        screens.Provider.Object.Destroy();
        screens.Settle();
        screens.Do(navigator => navigator.NavigateBack());

        Assert.Empty(events);
        Assert.Empty(screens.Errors);
    }

    private sealed class BrokenProvider : ReactiveViewModelProvider<Navigator>
    {
        public override Navigator ViewModel => throw new InvalidOperationException("no service");
    }

    private string After(Action<Navigator> navigation)
    {
        screens.Do(navigation);
        screens.Settle();
        return screens.Seen;
    }

    private void Record(string name, IObservable<Unit> navigation) =>
        navigation.Subscribe(_ => events.Add(name), () => events.Add($"{name} completes"));
}
