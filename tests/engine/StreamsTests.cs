using System.Reactive;
using System.Reactive.Disposables;
using System.Reactive.Linq;
using System.Reactive.Subjects;
using Borvane.Engine;

namespace Borvane.Tests.Engine;

public sealed class StreamsTests : IDisposable
{
    private readonly World world = new();
    private readonly List<string> events = [];

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_property_emits_its_value_and_its_changes_in_the_order_of_subscription()
    {
        var health = new ReactiveProperty<int>(3);
        health.Subscribe(value => events.Add($"first {value}"));
        health.Subscribe(value => events.Add($"second {value}"));

        health.Value = 3;
        health.Value = 2;
        health.SetValueAndForceNotify(2);
        health.Dispose();
        health.Value = 1;

        Assert.Equal(["first 3", "second 3", "first 2", "second 2", "first 2", "second 2"], events);
        Assert.Equal(2, health.Value);
    }

    [Fact]
    public void A_value_set_during_a_notification_reaches_later_subscribers_first()
    {
        var tab = new ReactiveProperty<int>(0);
        tab.Subscribe(value => tab.Value = Math.Min(value, 5));
        tab.Subscribe(value => events.Add($"{value} now {tab.Value}"));
        events.Clear();

        tab.Value = 9;

        Assert.Equal(["5 now 5", "9 now 5"], events);
    }

    [Fact]
    public void A_subscriber_is_notified_of_a_value_that_it_sets_during_the_first_notification()
    {
        var step = new ReactiveProperty<int>(0);

        step.Subscribe(value =>
        {
            events.Add($"{value}");
            step.Value = 1;
        });

        Assert.Equal(["0", "1"], events);
    }

    [Fact]
    public void A_property_of_a_stream_emits_nothing_before_the_stream_does_and_outlives_it()
    {
        var source = new Subject<int>();
        var silent = new ReactiveProperty<int>(source);
        var started = new ReactiveProperty<int>(source, 7);
        silent.Subscribe(value => events.Add($"silent {value}"));
        started.Subscribe(value => events.Add($"started {value}"));

        source.OnNext(0);
        source.OnNext(0);
        source.OnCompleted();
        silent.Value = 4;

        Assert.Equal(["started 7", "silent 0", "started 0", "silent 4"], events);
    }

    [Fact]
    public void Subscribers_can_unsubscribe_during_a_notification()
    {
        var door = new ReactiveCommand();
        var second = Disposable.Empty;
        var first = Disposable.Empty;
        first = door.Subscribe(_ =>
        {
            events.Add("first");
            first.Dispose();
            second.Dispose();
        });
        second = door.Subscribe(_ => events.Add("second"));
        door.Subscribe(_ => events.Add("third"));

        door.Execute();
        door.Execute();

        Assert.Equal(["first", "third", "third"], events);
    }

    [Fact]
    public void All_subscribers_are_notified_of_the_end_even_if_each_unsubscribes()
    {
        var health = new ReactiveProperty<int>(1);
        for (var i = 0; i < 3; i++)
        {
            var number = i;
            health.Where(value => value > 0).Subscribe(_ => { }, () => events.Add($"{number}"));
        }

        health.Dispose();

        Assert.Equal(["0", "1", "2"], events);
    }

    [Fact]
    public void Notifications_allocate_nothing()
    {
        var property = new ReactiveProperty<int>();
        var sum = 0;
        using var positive = property.Where(value => value > 0).Subscribe(value => sum += value);
        world.Updates.Listen(this, [], delta => sum++);
        property.Value = 1;
        world.Run(() => world.Updates.Raise(0));

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 1000; i++)
        {
            property.Value = i;
            world.Updates.Raise(0);
        }

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.True(sum > 1000);
    }

    [Fact]
    public void A_command_can_not_execute_while_its_source_is_false()
    {
        var isAllowed = new Subject<bool>();
        var buy = new ReactiveCommand<string>(isAllowed);
        buy.Subscribe(events.Add);

        Assert.True(buy.Execute("one"));
        isAllowed.OnNext(false);
        Assert.False(buy.Execute("two"));
        isAllowed.OnNext(true);
        Assert.True(buy.Execute("three"));

        Assert.Equal(["one", "three"], events);
    }

    [Fact]
    public void An_asynchronous_command_runs_once_at_a_time_until_all_its_streams_have_ended()
    {
        var one = new Subject<Unit>();
        var two = new Subject<Unit>();
        var load = new AsyncReactiveCommand<string>();
        load.CanExecute.Subscribe(can => events.Add($"{can}"));
        var handler = load.Subscribe(name => Begin($"load {name}", one));
        load.Subscribe(_ => two);

        load.Execute("map");
        load.Execute("again");
        handler.Dispose();
        two.OnCompleted();
        Assert.False(load.CanExecute.Value);
        one.OnCompleted();

        Assert.Equal(["True", "False", "load map", "True"], events);
    }

    [Fact]
    public void Commands_with_a_shared_flag_exclude_each_other_until_the_run_is_disposed()
    {
        var isAllowed = new ReactiveProperty<bool>(true);
        var isRunning = new ReactiveProperty<bool>();
        var equip = new AsyncReactiveCommand(isAllowed, isRunning);
        var upgrade = new AsyncReactiveCommand(isAllowed, isRunning);
        equip.Subscribe(() => Observable.Never<Unit>());

        var run = equip.Execute();
        Assert.False(upgrade.CanExecute.Value);
        isAllowed.Value = false;
        run.Dispose();
        Assert.False(upgrade.CanExecute.Value);
        isAllowed.Value = true;

        Assert.True(upgrade.CanExecute.Value);
    }

    [Fact]
    public void A_failed_run_is_logged_and_the_command_can_run_again()
    {
        var errors = new List<LogLine>();
        world.Log.Written += errors.Add;
        var save = new AsyncReactiveCommand();
        save.Subscribe(() => throw new InvalidOperationException("disk full"));

        world.Run(() => save.Execute());

        Assert.Same(save, Assert.Single(errors).About);
        Assert.True(save.CanExecute.Value);
    }

    [Fact]
    public void A_reactive_collection_emits_its_changes()
    {
        var items = new ReactiveCollection<string>(["a"]);
        items.Added.Subscribe(change => events.Add($"add {change.Value} at {change.Index}"));
        items.Removed.Subscribe(change => events.Add($"remove {change.Value} at {change.Index}"));
        items.Replaced.Subscribe(change => events.Add($"{change.NewValue} for {change.OldValue}"));
        items.Moved.Subscribe(change => events.Add($"move {change.Value} from {change.OldIndex} to {change.NewIndex}"));
        items.Cleared.Subscribe(_ => events.Add("clear"));
        items.Counts.Subscribe(count => events.Add($"{count}"));

        items.Add("b");
        items[0] = "c";
        items.Move(0, 1);
        items.Remove("b");
        items.Clear();

        Assert.Equal(["1", "add b at 1", "2", "c for a", "move c from 0 to 1", "remove b at 0", "1", "clear", "0"], events);
    }

    private IObservable<Unit> Begin(string text, IObservable<Unit> work)
    {
        events.Add(text);
        return work;
    }
}
