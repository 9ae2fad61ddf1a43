using Borvane.Client.Services;
using Borvane.Engine;
using Borvane.Utility;
using CLI;
using Date;
using WQZ.Utility.GameEvents.Base;

namespace Borvane.Tests.Foundation;

public sealed class SmallToolsTests
{
    [Theory]
    [InlineData(90061.5, 1, 1, 1, 1)]
    [InlineData(3599.9, 0, 0, 59, 59)]
    [InlineData(0, 0, 0, 0, 0)]
    [InlineData(-5, 0, 0, 0, 0)]
    public void A_countdown_shows_the_remaining_whole_seconds(double left, int days, int hours, int minutes, int seconds)
    {
        using var world = new World();
        world.Run(() =>
        {
            var end = world.Clock.UtcNow.AddSeconds(left);
            end.GetCountdownTimerData(out var d, out var h, out var m, out var s);

            Assert.Equal((days, hours, minutes, seconds), (d, h, m, s));
            Assert.Equal(left, end.ToEpochSeconds() - DateTimeUtility.EpochSecondTimeNow, 3);
            Assert.Equal(end.Ticks, end.ToEpochSeconds().ToTicks(), 100.0);
        });
    }

    [Theory]
    [InlineData("-matchcode", true, "ABC")]
    [InlineData("-auto", true, null)]
    [InlineData("-Auto", false, null)]
    public void A_command_line_option_is_found_with_its_value(string name, bool isFound, string? expected)
    {
        using var world = new World(new WorldOptions { Arguments = ["server", "-matchcode", "ABC", "-matchcode", "DEF", "-auto"] });
        world.Run(() =>
        {
            Assert.Equal(isFound, CommandLineHelper.TryCommandLineArg(name, out var value));
            Assert.Equal(expected, value);
        });
    }

    [Theory]
    [InlineData(null, "--connect", "x:1", "--quiet")]
    [InlineData(null, "--connect", "--quiet")]
    [InlineData("--conect", "--conect", "x:1")]
    [InlineData("x:1", "--quiet", "x:1")]
    public void An_unknown_option_is_refused_and_named(string? refused, params string[] arguments)
    {
        using var world = new World(new WorldOptions { Arguments = ["game", .. arguments] });
        var error = Record.Exception(() => world.Run(() => CommandLineHelper.RefuseUnknown("--connect HOST:PORT", "--quiet")));

        Assert.Equal(refused is not null, error is ArgumentException);
        Assert.Contains($"'{refused}'", error?.Message ?? "''", StringComparison.Ordinal);
    }

    [Theory]
    [InlineData("Auto_Public_Match", false)]
    [InlineData("auto_private_match", false)]
    [InlineData("auto_match", true)]
    public void An_unknown_mode_for_playing_automatically_is_refused(string mode, bool isRefused)
    {
        using var world = new World(new WorldOptions { Arguments = ["game", "-auto", mode] });
        Assert.Equal(isRefused, Record.Exception(() => world.Run(AutorunManager.RefuseUnknownMode)) is ArgumentException);
    }

    [Fact]
    public void A_layer_applies_to_all_active_descendants()
    {
        var hero = new SceneObject("hero") { IsActive = false };
        var body = hero.AddChild("body");
        var hidden = hero.AddChild("hidden");
        var inHidden = hidden.AddChild("in hidden");
        hidden.IsActive = false;

        SceneObjectUtility.SetLayerRecursively(9, hero);
        Assert.Equal(0, hero.Layer);
        SceneObjectUtility.SetLayerRecursively(9, hero, includeInactive: true);

        Assert.Equal((9, 9, 0, 0), (hero.Layer, body.Layer, hidden.Layer, inHidden.Layer));
        Assert.True(SceneObjectUtility.ValidateLayerRecursively(9, hero, includeInactive: true));
        body.Layer = 3;
        Assert.False(SceneObjectUtility.ValidateLayerRecursively(9, hero, includeInactive: true));
    }

    [Fact]
    public void An_event_notifies_enabled_listeners_the_newest_first()
    {
        using var world = new World();
        var events = new List<string>();
        var door = new GameEvent();
        door.Event.Add(() => events.Add("own"));
        var second = world.Run(() =>
        {
            world.Place(new SceneObject("a")).Add(new GameEventListener(door, () => events.Add("a")));
            return world.Place(new SceneObject("b")).Add(new GameEventListener(door, () => events.Add("b")));
        });

        world.Run(door.Raise);
        world.Run(() => second.IsEnabled = false);
        world.Run(door.Raise);

        Assert.Equal(["b", "a", "own", "a", "own"], events);
    }

    [Fact]
    public void An_object_is_created_with_its_private_constructor() =>
        Assert.Equal("made", SerializableObjectUtility.InstantiateObject<Secret>().Text);

    private sealed class Secret
    {
        private Secret() => Text = "made";

        public string Text { get; }
    }
}
