namespace Borvane.Game.Core;

/// <summary>Timers that count network ticks, so that they fire in the same tick on server and owner.</summary>
public static class ObservableTimer
{
    /// <summary>Emits one value, at the first tick after the time, then completes. A time of 0 is over immediately.</summary>
    public static IObservable<double> TimerTick(IGameplayTimeService timeService, TimeSpan dueTime)
    {
        if (dueTime <= TimeSpan.Zero)
            return new OneValue<double>(timeService.TickDelta);

        if (timeService.TickDelta <= 0)
            return ByFrames(timeService, dueTime);

        var endTick = (long)timeService.Tick + Ticks(timeService, dueTime);
        return timeService.OnTick.Where(_ => timeService.Tick > endTick).Take(1);
    }

    /// <summary>Emits a value immediately and then once per period, until the time is over. A time of 0 means without end.</summary>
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

                // Keeps the interval when ticks were skipped.
                periodTick += periodDuration * (1 + (now - periodTick) / Math.Max(1, periodDuration));
                if (dueTime == TimeSpan.Zero || now <= endTick)
                    observer.OnNext(length);
                else
                    observer.OnCompleted();
            });
        });
    }

    /// <summary>Converts seconds for these timers, rounded to the nearest millisecond.</summary>
    public static TimeSpan Seconds(float seconds) => TimeSpan.FromMilliseconds(Math.Round(seconds * 1000.0, MidpointRounding.AwayFromZero));

    private static int Ticks(IGameplayTimeService timeService, TimeSpan time) => (int)MathF.Ceiling((float)(time.TotalSeconds / timeService.TickDelta));

    /// <summary>Counts frames while there is no network clock.</summary>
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
