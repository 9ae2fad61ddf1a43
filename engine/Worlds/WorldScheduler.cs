using System.Reactive.Concurrency;
using System.Reactive.Disposables;

namespace Borvane.Engine;

/// <summary>Runs timers on the world's thread and clock, at the start of the frame in which they are due.</summary>
public sealed class WorldScheduler(World world) : LocalScheduler, ISchedulerPeriodic
{
    private readonly PriorityQueue<Timer, (double Due, long Number)> waiting = new();
    private long lastNumber;

    public override DateTimeOffset Now => DateTimeOffset.UnixEpoch.AddSeconds(world.Clock.Time);

    public override IDisposable Schedule<TState>(TState state, TimeSpan dueTime, Func<IScheduler, TState, IDisposable> action)
    {
        var running = new SingleAssignmentDisposable();
        var timer = new Timer(() => running.Disposable = action(this, state), null);
        Add(timer, world.Clock.Time + Math.Max(0, dueTime.TotalSeconds));
        return new CompositeDisposable(timer, running);
    }

    // Without these two the base class would use the system's clock.
    public override IDisposable Schedule<TState>(TState state, DateTimeOffset dueTime, Func<IScheduler, TState, IDisposable> action) =>
        Schedule(state, dueTime - Now, action);

    public override IStopwatch StartStopwatch() => new Stopwatch(world, world.Clock.Time);

    public IDisposable SchedulePeriodic<TState>(TState state, TimeSpan period, Func<TState, TState> action)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(period, TimeSpan.Zero);
        var timer = new Timer(() => state = action(state), period.TotalSeconds);
        Add(timer, world.Clock.Time + period.TotalSeconds);
        return timer;
    }

    /// <summary>
    /// Runs all timers that are due. Timers that are added during this call wait for the next frame, even without a delay.
    /// </summary>
    internal void RunDue()
    {
        var newest = lastNumber;
        while (waiting.TryPeek(out var timer, out var key) && key.Due <= world.Clock.Time && key.Number <= newest)
        {
            waiting.Dequeue();
            if (timer.Action is not { } action)
                continue;

            if (timer.Period is > 0)
                waiting.Enqueue(timer, (key.Due + timer.Period.Value, key.Number));
            else if (timer.Period is not null)
                Add(timer, world.Clock.Time);

            world.Log.Guard(action, this);
        }
    }

    private void Add(Timer timer, double due) => waiting.Enqueue(timer, (due, ++lastNumber));

    private sealed class Stopwatch(World world, double start) : IStopwatch
    {
        public TimeSpan Elapsed => TimeSpan.FromSeconds(world.Clock.Time - start);
    }

    private sealed class Timer(Action action, double? period) : IDisposable
    {
        /// <summary>
        /// Null once it is cancelled: the timer may wait for long, and would keep a match that is over in memory.
        /// </summary>
        public Action? Action { get; private set; } = action;

        /// <summary>Seconds between runs; null for a timer that runs once.</summary>
        public double? Period { get; } = period;

        public void Dispose() => Action = null;
    }
}
