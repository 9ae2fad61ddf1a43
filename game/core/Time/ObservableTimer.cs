namespace Borvane.Game.Core;

/// <summary>Timers that are counted in network ticks, and so fire alike on server and owner.</summary>
public static class ObservableTimer
{
    /// <summary>Gives one value at the first tick after the time, then completes. No time at all is over at once.</summary>
    public static IObservable<double> TimerTick(IGameplayTimeService timeService, TimeSpan dueTime)
    {
        if (dueTime <= TimeSpan.Zero)
            return new OneValue<double>(timeService.TickDelta);

        if (timeService.TickDelta <= 0)
            return ByFrames(timeService, dueTime);

        var endTick = (long)timeService.Tick + Ticks(timeService, dueTime);
        return timeService.OnTick.Where(_ => timeService.Tick > endTick).Take(1);
    }

    /// <summary>Gives a value at once, then one each period, for a time or, with none, without end.</summary>
    public static IObservable<double> TimerTick(IGameplayTimeService timeService, TimeSpan dueTime, TimeSpan period)
    {
        if (timeService.TickDelta <= 0)
            return ByFrames(timeService, dueTime, period);

        var endTick = (long)timeService.Tick + Ticks(timeService, dueTime);
        var periodDuration = (uint)Ticks(timeService, period);
        var first = timeService.TickDelta;
        return Observable.Create<double>(observer =>
        {
            var periodTick = timeService.Tick + periodDuration;
            observer.OnNext(first);
            return timeService.OnTick.Subscribe(length =>
            {
                var now = timeService.Tick;
                if (now < periodTick)
                    return;

                // Keeps its beat when a tick was passed over.
                periodTick += periodDuration * (1 + (now - periodTick) / Math.Max(1, periodDuration));
                if (dueTime == TimeSpan.Zero || now <= endTick)
                    observer.OnNext(length);
                else
                    observer.OnCompleted();
            });
        });
    }

    /// <summary>Seconds as the timers take them: to the nearest millisecond.</summary>
    public static TimeSpan Seconds(float seconds) => TimeSpan.FromMilliseconds(Math.Round(seconds * 1000.0, MidpointRounding.AwayFromZero));

    private static int Ticks(IGameplayTimeService timeService, TimeSpan time) => (int)MathF.Ceiling((float)(time.TotalSeconds / timeService.TickDelta));

    /// <summary>Before the network's clock is there, time is counted in frames.</summary>
    private static IObservable<double> ByFrames(IGameplayTimeService timeService, TimeSpan dueTime) => Observable.Defer(() =>
    {
        var left = dueTime.TotalSeconds;
        return timeService.OnTick.Where(length => (left -= length) <= 0).Take(1);
    });

    private static IObservable<double> ByFrames(IGameplayTimeService timeService, TimeSpan dueTime, TimeSpan period) => Observable.Create<double>(observer =>
    {
        var gone = 0.0;
        var next = period.TotalSeconds;
        observer.OnNext(0);
        return timeService.OnTick.Subscribe(length =>
        {
            gone += length;
            if (gone < next)
                return;

            next += period.TotalSeconds;
            if (dueTime == TimeSpan.Zero || gone <= dueTime.TotalSeconds)
                observer.OnNext(length);
            else
                observer.OnCompleted();
        });
    });
}
