using System.Reactive;
using System.Reactive.Linq;

namespace Borvane.Engine;

/// <summary>Defines what a director does at the end of a timeline.</summary>
public enum TimelineEnd
{
    /// <summary>It stops and returns to time 0.</summary>
    None,

    /// <summary>It stays at the end.</summary>
    Hold,

    Loop,
}

/// <summary>Plays timelines on its object and the objects below it. It stops when it is disabled.</summary>
public sealed class Director : Component
{
    private IDisposable? running;
    private Action<float>[]? moves;
    private TimelineEnd end;

    /// <summary>The current timeline, and the one that <see cref="Play()"/> starts.</summary>
    public Timeline? Timeline
    {
        get;
        set
        {
            field = value;
            moves = null;
        }
    }

    public float InitialTime { get; init; }

    /// <summary>In seconds. A new value is shown in the next frame, or by <see cref="Evaluate"/>.</summary>
    public float Time { get; set; }

    public float Duration => Timeline?.Length ?? 0;

    /// <summary>True from the call of play until the end.</summary>
    public bool IsPlaying => running is not null;

    /// <summary>Whether it has reached the end or does not play.</summary>
    public bool HasCompleted => !IsPlaying || Time >= Duration;

    public void Play() => Play(Timeline);

    /// <summary>Starts a timeline and shows its first moment. Does nothing while the component is disabled.</summary>
    public void Play(Timeline? timeline, TimelineEnd end = TimelineEnd.Hold)
    {
        Stop();
        // Set even when it is the same one, to look for its objects again: they may have been replaced since.
        Timeline = timeline;
        if (!IsActiveAndEnabled || timeline is null)
            return;

        this.end = end;
        Time = InitialTime;
        Evaluate();
        running = World.Animations.Listen(this, Advance);
        timeline.Pass(Object, float.NegativeInfinity, Time);
    }

    public void Stop()
    {
        Halt();
        Time = 0;
    }

    /// <summary>Shows the current time at once.</summary>
    public void Evaluate()
    {
        moves ??= Timeline?.Bind(Object) ?? [];
        foreach (var move in moves)
            move(Time);
    }

    protected override void Disabled() => Stop();

    private void Advance(float delta)
    {
        var before = Time;
        var next = before + delta;
        if (end == TimelineEnd.Loop && next >= Duration && Duration > 0)
        {
            Timeline!.Pass(Object, before, Duration);
            before = float.NegativeInfinity;
            next %= Duration;
        }

        Time = MathF.Min(next, Duration);
        Evaluate();
        Timeline!.Pass(Object, before, Time);
        if (end == TimelineEnd.Loop || Time < Duration)
            return;

        Halt();
        if (end == TimelineEnd.None)
            Time = 0;
    }

    private void Halt()
    {
        running?.Dispose();
        running = null;
    }
}

/// <summary>Waits for directors.</summary>
public static class DirectorExtensions
{
    /// <summary>Plays a timeline, or the director's own, on subscription. Emits a value at the end.</summary>
    public static IObservable<Unit> PlayToEnd(this Director director, Timeline? timeline = null) => Observable.Defer(() =>
    {
        director.Play(timeline ?? director.Timeline);
        return director.HasCompletedAsync();
    });

    /// <summary>Emits one value in the first later frame in which the director has reached the end or does not play.</summary>
    public static IObservable<Unit> HasCompletedAsync(this Director director) => Observable.Defer(() =>
    {
        var clock = director.World.Clock;
        var frame = clock.FrameCount;
        return director.World.Updates.Where(_ => clock.FrameCount > frame && director.HasCompleted).Take(1).AsUnit();
    });
}
