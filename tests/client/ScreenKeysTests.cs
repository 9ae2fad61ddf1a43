using Borvane.Client.Lobby;
using Borvane.Client.Ui;
using Borvane.Engine;
using Borvane.Tests.Gallery;
using WQZ;

namespace Borvane.Tests.Client;

/// <summary>All controls can be reached without a pointer. Arrow keys, D-pad and stick move the selection alike.</summary>
public sealed class ScreenKeysTests : IDisposable
{
    private static readonly Vector2[] Directions = [Vector2.UnitX, -Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY];

    public static readonly TheoryData<string> Names = ScreenFitTests.Names;

    private readonly World world = new(new WorldOptions { Content = GameContent.All });

    public void Dispose() => world.Dispose();

    [Theory]
    [MemberData(nameof(Names))]
    public void Keys_reach_every_control_of_a_screen_of_the_gallery(string name)
    {
        var open = GalleryScreens.All.Single(shown => shown.Name == name).Open(world);
        for (var frame = 0; frame < 20; frame++)
            world.Step(0.05);

        var first = world.Selection.Selected?.Get<Control>();
        Assert.True(first is null or { Reacts: true }, $"{first} is selected first, but can't be used");
        Assert.Empty(FindUnreached(open.Get<ScreenRoot>()!));
    }

    [Fact]
    public void Keys_reach_every_control_of_the_lobby_and_its_panels()
    {
        using var player = new TestPlayer();
        var lobby = player.Client.Scenes.FindComponent<LobbyViewModelProvider>()!;
        var screen = player.Client.Scenes.FindComponent<LobbyView>()!.Object.GetInParents<ScreenRoot>()!;
        var navigator = lobby.Get<NavigatorViewModelProvider>()!.ViewModel;
        Assert.Empty(FindUnreached(screen));
        foreach (var route in new[] { lobby.Routes.Settings, lobby.Routes.PrivateMatch })
        {
            player.Client.Run(() => navigator.NavigateTo(route));
            player.Matches.Run(1);
            Assert.Empty(FindUnreached(screen));
            player.Client.Run(() => navigator.NavigateBack());
            player.Matches.Run(1);
        }
    }

    [Fact]
    public void Going_back_twice_in_the_lobby_quits_unless_there_is_a_click_in_between()
    {
        using var player = new TestPlayer();
        var pointer = player.Client.Input.Pointer.Buttons;
        player.Press(Key.Escape);
        player.Client.Step(0.1);
        pointer.Press(MouseButton.Left);
        player.Client.Step(0.1);
        pointer.Release(MouseButton.Left);
        player.Client.Step(0.1);
        player.Press(Key.Escape);
        Assert.False(player.Client.IsQuitting);

        player.Press(Key.Escape);
        Assert.True(player.Client.IsQuitting);
    }

    [Fact]
    public void Escape_closes_a_screen_even_after_a_click_on_an_empty_place_while_it_opened()
    {
        using var player = new TestPlayer();
        var client = player.Client;
        var lobby = client.Run(ServiceLocator.Resolve<LobbyViewModel>);
        for (var frames = 0; frames < 12; frames++)
        {
            client.Run(() => lobby.OpenSettingsCommand.Execute());
            for (var i = 0; i < frames; i++)
                client.Step(0.03);

            client.Input.Pointer.Buttons.Press(MouseButton.Left);
            client.Step(0.03);
            client.Input.Pointer.Buttons.Release(MouseButton.Left);
            player.Matches.Run(1);
            Assert.True(player.Shows<SettingsView>());

            player.Press(Key.Escape);
            player.Matches.Run(1);
            Assert.True(player.Shows<LobbyView>(), $"A click after {frames} frames");
        }
    }

    [Fact]
    public void The_village_never_flashes_up_between_two_screens()
    {
        using var player = new TestPlayer();
        var unblurredFrames = 0;
        using var watching = player.Client.Drawing.Add(_ => unblurredFrames += player.Client.View.Screen.SharpTo == float.MaxValue ? 1 : 0, this);
        var lobby = player.Client.Run(ServiceLocator.Resolve<LobbyViewModel>);
        foreach (var open in new[] { lobby.OpenHeroRosterCommand, lobby.OpenSettingsCommand })
        {
            player.Client.Run(() => open.Execute());
            player.Matches.Run(1);
            player.Press(Key.Escape);
            player.Matches.RunUntil(player.Shows<LobbyView>);
            player.Matches.Run(1);
        }

        Assert.Equal(0, unblurredFrames);
    }

    /// <summary>An error may appear over a dialog that is still opening or already closing.</summary>
    [Fact]
    public void The_selection_is_usable_after_an_error_over_a_dialog_is_closed()
    {
        using var player = new TestPlayer();
        var client = player.Client;
        var lobby = client.Scenes.FindComponent<LobbyViewModelProvider>()!;
        var navigator = lobby.Get<NavigatorViewModelProvider>()!.ViewModel;
        var errors = client.Run(ServiceLocator.Resolve<ErrorPopupManager>);
        var keys = new TestKeys(client);
        for (var frames = 0; frames < 16; frames += 3)
        {
            client.Run(() => navigator.NavigateTo(lobby.Routes.PrivateMatch));
            Wait();
            client.Run(() => errors.EnqueueError(new() { Desc = "offline", PopupActions = GenericPopupActions.Ok }).Subscribe());
            player.Matches.Run(1);
            CloseErrorAndCheckSelection();

            client.Run(() => errors.EnqueueError(new() { Desc = "busy", PopupActions = GenericPopupActions.Ok }).Subscribe());
            player.Matches.Run(1);
            client.Run(() => navigator.NavigateBack());
            Wait();
            CloseErrorAndCheckSelection();

            void Wait()
            {
                for (var i = 0; i < frames; i++)
                    client.Step(0.03);
            }
        }

        void CloseErrorAndCheckSelection()
        {
            keys.Submit();
            player.Matches.Run(1);
            Assert.True(client.Selection.Selected?.Get<Control>() is { Reacts: true }, $"{client.Selection.Selected} is selected, but can't be used");
        }
    }

    private static IEnumerable<string> FindUnreached(ScreenRoot screen)
    {
        var world = screen.World;
        var wanted = new List<Control>();
        var scrolls = new List<(Scroll Scroll, float Place)>();
        Collect(screen, world.View.Screen.Size, wanted, scrolls);
        if (wanted.Count == 0)
            return [];

        var keys = new TestKeys(world);
        keys.Steer(-Vector2.UnitY);
        var reached = new HashSet<SceneObject>();
        var next = new Queue<SceneObject>([world.Selection.Selected!]);
        while (next.TryDequeue(out var place))
        {
            if (!reached.Add(place))
                continue;

            foreach (var way in Directions)
            {
                world.Run(() => world.Selection.Select(place));
                keys.Steer(way);
                next.Enqueue(world.Selection.Selected!);

                // A list that scrolls reuses its cells for other items.
                foreach (var (scroll, start) in scrolls)
                    scroll.Place = start;

                world.Step(0);
            }
        }

        return wanted.Where(control => !reached.Contains(control.Object)).Select(control => $"{control.Object.Parent?.Name}/{control}");
    }

    /// <summary>Collects the controls that can be pressed without scrolling.</summary>
    private static void Collect(Widget widget, Vector2 window, List<Control> into, List<(Scroll Scroll, float Place)> scrolls)
    {
        if (widget is Scroll scroll)
            scrolls.Add((scroll, scroll.Place));

        if (widget is Control { Reacts: true } control && IsSeen(control, window))
            into.Add(control);

        foreach (var inside in widget.Inside)
            Collect(inside, window, into, scrolls);
    }

    private static bool IsSeen(Control control, Vector2 window)
    {
        var middle = control.Area.Middle;
        for (var around = control.Outside; around is not null; around = around.Outside)
        {
            if (around is Scroll && !around.Area.Contains(middle))
                return false;
        }

        return new Area(Vector2.Zero, window).Contains(middle);
    }
}
