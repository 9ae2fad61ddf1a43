using Borvane.Client.Match.Overlays;
using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Network;
using WQZ;

namespace Borvane.Tests.Game;

public sealed class OverlayTests
{
    private static readonly Vector3 Here = new(0, 0, -26);

    [Fact]
    public void A_key_shows_and_hides_the_debug_overlay()
    {
        using var match = new GameMatch(conditions: new LinkConditions(RoundTrip: 100));
        var own = match.Play(0);
        match.Place(own, Here);
        match.Run(3);
        var client = match.Clients[0];
        Assert.DoesNotContain("Ping", Text(client));
        Assert.DoesNotContain(client.View.Lines, line => line.Points.Count > 2);

        match.Tap(0, Key.F3);
        match.Run(1.1);
        var text = Text(client);
        Assert.Matches(@"Ping: (9|1[0-3])\dms\nBytes Received: [1-9]\d+ \nBytes Sent: [1-9]\d+\n", text);
        Assert.Contains("Predicted ", text);
        Assert.Contains("Health", text);
        Assert.Matches(@"FPS: \d+ / \d+\(avg\)", text);
        // No lines of text overlap.
        var heights = new[] { "F5 ", "F6 ", "F7 ", "FPS: ", "Resolution: " }.Select(words => Height(client, words)).ToArray();
        Assert.All(heights.Zip(heights[1..]), pair => Assert.True(pair.First - pair.Second > 12));
        Assert.True(Height(client, "Attributes") < client.View.Screen.Size.Y - 80);
        // One outline is as tall as the player, and one ring marks its position on the server.
        Assert.Contains(client.View.Lines, line => MathF.Abs(line.Points.Max(point => point.Y) - 1.8f) < 0.01f);
        Assert.Contains(client.View.Marks, mark => Vector3.Distance(mark.Position, Here) < 0.1f);

        match.Tap(0, Key.F3);
        match.Run(0.1);
        Assert.DoesNotContain("Ping", Text(client));
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void Keys_change_the_values_that_the_console_lists()
    {
        using var world = new World(new WorldOptions());
        world.Run(() => world.Place(new SceneObject("console")).Add(new DebugConsole()));
        world.Input.Keyboard.Press(Key.F5);
        world.Input.Keyboard.Press(Key.F7);
        world.Step(0.1);

        Assert.Equal("F5 TouchAimCancelTolerance 0.4\nF6 TouchControlToggleWeaponAutoAim True\nF7 TouchControlToggleHeroAbilitiesAutoAim False\n", Text(world));
    }

    [Fact]
    public void A_hidden_overlay_allocates_nothing()
    {
        using var world = new World(new WorldOptions());
        var hud = new SceneObject("hud");
        var root = hud.AddChild("root");
        root.Add(new PredictionReadout());
        root.Add(new AbilityReadout());
        root.Add(new ShapeOutlines());
        root.Add(new DebugConsole());
        hud.Add(new NetworkHud { Root = root });
        world.Run(() =>
        {
            ServiceLocator.Register(new PlayerManager());
            world.Place(hud);
        });
        world.Step(0);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
            world.Step(0.01);

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Theory]
    [InlineData(false, 350)]
    [InlineData(true, 351)]
    [InlineData(true, 200, 200)]
    public void A_double_click_toggles_the_overlay_like_the_key(bool isHidden, params int[] pauses)
    {
        using var world = new World(new WorldOptions());
        var button = new TestButton();
        var hud = new SceneObject("hud");
        var root = hud.AddChild("root");
        hud.Add(new NetworkHud { Root = root, TouchTrigger = button });
        world.Run(() => world.Place(hud));
        world.Step(0);
        button.Click();
        foreach (var pause in pauses)
        {
            world.Step(pause / 1000.0);
            button.Click();
        }

        Assert.Equal(isHidden, !root.IsActive);
    }

    [Theory]
    [InlineData(PlayMode.ClientOnly, false)]
    [InlineData(PlayMode.ClientServer, true)]
    [InlineData(PlayMode.ServerOnly, true)]
    public void Objects_simulated_by_the_server_have_no_collisions_on_clients(PlayMode playMode, bool collides)
    {
        using var world = new World(new WorldOptions());
        world.Run(() =>
        {
            ServiceLocator.Register(new PlayModeModel { PlayMode = playMode });
            var thing = new SceneObject("crate");
            var part = new SceneObject("lid") { LocalPosition = new(5, 0, 0) };
            part.SetParent(thing, ParentMode.KeepLocal);
            part.Add(new SphereShape());
            thing.Add(new ServerOnlyPhysicsObject { Colliders = [thing.Add(new SphereShape())], Rigidbodies = [part.Add(new RigidBody())] });
            world.Place(thing);
            foreach (var place in (ReadOnlySpan<Vector3>)[Vector3.Zero, part.Position])
                Assert.Equal(collides, world.Shapes.Raycast(place + Vector3.UnitY * 2, -Vector3.UnitY, 3, ~0, out _));
        });
    }

    private static float Height(World client, string words)
    {
        foreach (var line in client.View.Screen.Items)
        {
            if (line.Text?.StartsWith(words, StringComparison.Ordinal) is true)
                return line.Place.Y;
        }

        throw new InvalidOperationException($"No text on the screen starts with '{words}'.");
    }

    private static string Text(World client)
    {
        var text = "";
        foreach (var line in client.View.Screen.Items)
            text += line.Text + "\n";

        return text;
    }
}
