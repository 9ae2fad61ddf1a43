using System.Reactive.Disposables;
using System.Reactive.Linq;
using System.Reactive.Subjects;
using Borvane.Engine;

namespace Borvane.Tests.Engine;

public sealed class ListeningTests : IDisposable
{
    private readonly World world = new();
    private readonly List<string> events = [];

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_group_ends_its_subscriptions_in_order_and_can_be_used_again_until_it_is_disposed()
    {
        var group = new CompositeDisposable();
        Disposable.Create(() => events.Add("a")).AddTo(group);
        Disposable.Create(() => events.Add("b")).AddTo(group);
        group.Clear();
        Disposable.Create(() => events.Add("c")).AddTo(group);
        group.Dispose();
        Disposable.Create(() => events.Add("d")).AddTo(group);

        Assert.Equal(["a", "b", "c", "d"], events);
    }

    [Fact]
    public void A_listener_that_throws_is_logged_and_stays_subscribed_until_its_owner_is_destroyed()
    {
        var errors = new List<LogLine>();
        world.Log.Written += errors.Add;
        var owner = world.Run(() => world.Place(new SceneObject("turret")).Add(new Part()));
        var hits = new ReactiveProperty<int>(0);
        world.Run(() => hits.Listen(owner, value => events.Add($"{1 / value}")));
        world.Ticks.Ticked.Listen(owner, _ => events.Add("tick"));
        hits.Subscribe(value => events.Add($"other {value}"));

        void Hit(int value) => world.Run(() => hits.Value = value);
        Hit(1);
        Hit(0);
        Hit(-1);
        world.Step(0.1);
        world.Run(owner.Destroy);
        world.Step(0.1);
        Hit(2);
        world.Ticks.Ticked.Listen(owner, _ => events.Add("too late"));
        world.Step(0.1);

        Assert.Equal(["other 0", "1", "other 1", "other 0", "-1", "other -1", "tick", "tick", "other 2"], events);
        Assert.All(errors, line => Assert.Same(owner, line.About));
    }

    [Fact]
    public void A_completed_subscription_is_removed_from_its_group()
    {
        var group = new CompositeDisposable();
        var hits = new ReactiveProperty<int>(1);
        world.Run(() =>
        {
            world.After(1).Listen(this, group, _ => events.Add("timer"));
            hits.Take(1).Listen(this, group, _ => events.Add("at once"));
            hits.Listen(this, group, _ => { }).Dispose();
            world.Ticks.Ticked.Listen(this, group, _ => { }).Dispose();
            hits.Listen(this, group, value => events.Add($"{value}"));
        });
        world.Step(1);

        Assert.Equal(["at once", "1", "timer"], events);
        Assert.Single(group);
        group.Clear();
        hits.Value = 2;
        Assert.Equal(3, events.Count);
    }

    [Fact]
    public void A_delay_in_frames_counts_the_updates_that_follow()
    {
        var source = new Subject<string>();
        world.Run(() => source.DelayFrames(2).Subscribe(value => events.Add($"{value} in {world.Clock.FrameCount}")));
        world.Ticks.Ticked.Take(1).Subscribe(_ => source.OnNext("from a tick"));
        world.LateUpdates.Take(1).Subscribe(_ => source.OnNext("from a late update"));

        for (var i = 0; i < 4; i++)
            world.Step(0.1);

        Assert.Equal(["from a tick in 2", "from a late update in 3"], events);
    }

    [Fact]
    public void A_debounced_value_is_emitted_after_a_frame_without_a_newer_one()
    {
        var source = new Subject<int>();
        world.Run(() => source.DebounceFrame().Subscribe(value => events.Add($"{value} in {world.Clock.FrameCount}")));
        using var feed = world.Updates.Where(_ => world.Clock.FrameCount <= 3).Subscribe(_ => source.OnNext(world.Clock.FrameCount));

        for (var i = 0; i < 6; i++)
            world.Step(0.1);

        Assert.Equal(["3 in 4"], events);
    }

    [Fact]
    public void A_watched_value_is_read_each_frame_and_emitted_when_it_changes()
    {
        var selected = "none";
        world.Watch(() => selected).Subscribe(events.Add);
        world.Step(0.1);
        world.Step(0.1);
        selected = "play";
        Assert.Equal(["none"], events);
        world.Step(0.1);

        Assert.Equal(["none", "play"], events);
    }

    [Fact]
    public void Time_operators_use_the_clock_of_the_world()
    {
        var shots = new Subject<int>();
        world.Run(() =>
        {
            shots.ThrottleFirst(1).Subscribe(shot => events.Add($"first {shot}"));
            shots.Pairwise().Take(2).Subscribe(pair => events.Add($"{pair.Previous}-{pair.Current}"));
            world.After(2).Subscribe(_ => events.Add("after"));
        });

        for (var i = 1; i <= 4; i++)
        {
            shots.OnNext(i);
            world.Step(0.5);
        }

        world.Step(1);
        Assert.Equal(["first 1", "1-2", "first 3", "2-3", "after"], events);
    }

    [Fact]
    public async Task The_result_of_a_task_is_emitted_on_the_thread_of_the_world()
    {
        var reply = new TaskCompletionSource<string>();
        var failure = new TaskCompletionSource();
        world.Run(() =>
        {
            reply.Task.AsStream().Subscribe(text => events.Add($"{text} {World.CurrentOrNone == world}"));
            failure.Task.AsStream().Subscribe(_ => { }, error => events.Add($"{error.Message} {World.CurrentOrNone == world}"));
        });

        await Task.Run(() => reply.SetResult("pong"), TestContext.Current.CancellationToken);
        await Task.Run(() => failure.SetException(new IOException("cut")), TestContext.Current.CancellationToken);
        Assert.Equal([], events);
        world.Step(0.1);

        Assert.Equal(["pong True", "cut True"], events);
    }

    private sealed class Part : Component;
}
