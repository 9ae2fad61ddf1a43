using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Network;

namespace Borvane.Tests.Game;

public sealed class TimeServiceTests : IDisposable
{
    private readonly World world = new();
    private readonly ReactiveProperty<bool> isInGame = new(false);
    private readonly TimeService time;
    private readonly List<uint> fired = [];

    public TimeServiceTests() => time = world.Run(() => new TimeService(isInGame));

    public void Dispose() => world.Dispose();

    [Fact]
    public void Without_a_network_each_frame_is_a_tick()
    {
        var lengths = new List<double>();
        time.OnTick.Subscribe(lengths.Add);
        world.Step(0.25);
        Assert.Equal([0.25], lengths);
        Assert.Equal((0u, 0), (time.Tick, time.TickDelta));

        StartNetwork();
        world.Step(0.1);
        Assert.Equal([1 / 30.0, 1 / 30.0, 1 / 30.0], lengths[1..], Comparer);
        Assert.Equal((3u, 1 / 30.0), (time.Tick, time.TickDelta));
    }

    [Fact]
    public void Game_ticks_start_with_the_match_and_continue_through_its_end()
    {
        StartNetwork();
        time.OnGameTick.Subscribe(_ => fired.Add(time.Tick));
        Tick(1);
        isInGame.Value = true;
        Tick(1);
        isInGame.Value = false;
        Tick(1);
        isInGame.Value = true;
        Tick(1);
        Assert.Equal([2, 3, 4], fired);

        fired.Clear();
        isInGame.Value = false;
        time.OnGameTick.Subscribe(_ => fired.Add(100));
        Tick(1);
        Assert.Equal([5], fired);
    }

    [Fact]
    public void A_subscription_to_game_ticks_after_a_match_waits_for_the_next_one()
    {
        StartNetwork();
        isInGame.Value = true;
        var ticks = time.OnGameTick;
        isInGame.Value = false;
        ticks.Subscribe(_ => fired.Add(time.Tick));
        Tick(2);
        Assert.Empty(fired);

        isInGame.Value = true;
        Tick(1);
        Assert.Single(fired);
    }

    [Fact]
    public void Before_there_is_a_network_a_repeating_timer_counts_frames()
    {
        world.Run(() => ObservableTimer.TimerTick(time, TimeSpan.Zero, TimeSpan.FromSeconds(0.2)).Subscribe(_ => fired.Add(1)));
        for (var i = 0; i < 8; i++)
            world.Step(0.125);

        Assert.Equal(6, fired.Count);
    }

    [Fact]
    public void Ticks_continue_when_a_network_replaces_the_last_one()
    {
        StartNetwork();
        Tick(2);
        world.Run(() => NetworkManager.Instance!.Object.Destroy());
        StartNetwork(port: 2);
        Tick(1);
        var before = time.Tick;
        Tick(3);

        Assert.Equal(before + 3, time.Tick);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.1, 4)]
    public void A_timer_fires_at_the_first_tick_past_its_end(double seconds, uint tick)
    {
        StartNetwork();
        world.Run(() => ObservableTimer.TimerTick(time, TimeSpan.FromSeconds(seconds)).Subscribe(_ => fired.Add(time.Tick)));
        Tick(10);
        Assert.Equal([tick], fired);
    }

    [Fact]
    public void A_timer_with_a_late_subscription_still_fires()
    {
        StartNetwork();
        var timer = world.Run(() => ObservableTimer.TimerTick(time, TimeSpan.FromSeconds(0.1)));
        Tick(10);
        world.Run(() => timer.Subscribe(_ => fired.Add(time.Tick)));
        Tick(10);
        Assert.Equal([11], fired);
    }

    [Theory]
    [InlineData(0, new uint[] { 0, 3, 6, 9, 12 })]
    [InlineData(0.2, new uint[] { 0, 3, 6 })]
    public void A_repeating_timer_fires_at_once_and_keeps_its_period(double seconds, uint[] ticks)
    {
        StartNetwork();
        world.Run(() => ObservableTimer.TimerTick(time, TimeSpan.FromSeconds(seconds), TimeSpan.FromSeconds(0.1)).Subscribe(_ => fired.Add(time.Tick)));
        Tick(12);
        Assert.Equal(ticks, fired);
    }

    private static bool Comparer(double expected, double actual) => Math.Abs(expected - actual) < 1e-9;

    private void StartNetwork(int port = 1) => world.Run(() =>
    {
        var network = world.Place(new SceneObject("network")).Add(new NetworkManager { Transports = TransportSet.WithinProcess() });
        network.Server.Start(port);
        time.SetTimeManager(network.Time);
    });

    private void Tick(int count)
    {
        for (var i = 0; i < count; i++)
            world.Step(1 / 30.0);
    }
}
