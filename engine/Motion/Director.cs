using System.Reactive;
using System.Reactive.Linq;

namespace Borvane.Engine;

/// <summary>What a director does at the end of a timeline.</summary>
public enum TimelineEnd
{
    /// <summary>It stops, and stands at time 0.</summary>
    None,

    /// <summary>It stays at the end.</summary>
    Hold,

    Loop,
}

/// <summary>Plays timelines on its object and what stands below. Switched off it stops.</summary>
public sealed class Director : Component
{
    private IDisposable? running;
    private Action<float>[]? moves;
    private TimelineEnd end;

    /// <summary>The present one, or the one that <see cref="Play()"/> begins with.</summary>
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

    /// <summary>In seconds. Setting it shows nothing before the next frame, or <see cref="Evaluate"/>.</summary>
    public float Time { get; set; }

    public float Duration => Timeline?.Length ?? 0;

    /// <summary>True from the call of play until the end.</summary>
    public bool IsPlaying => running is not null;

    /// <summary>Whether nothing is left to wait for.</summary>
    public bool HasCompleted => !IsPlaying || Time >= Duration;

    public void Play() => Play(Timeline);

    /// <summary>Begins a timeline and shows its first moment. Switched off it does nothing.</summary>
    public void Play(Timeline? timeline, TimelineEnd end = TimelineEnd.Hold)
    {
        Stop();
        // Also for the same one: what it moves may have been replaced since.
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

    /// <summary>Shows the present moment now.</summary>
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
    /// <summary>Plays a timeline, or its own, as soon as somebody subscribes. Gives a value at the end.</summary>
    public static IObservable<Unit> PlayToEnd(this Director director, Timeline? timeline = null) => Observable.Defer(() =>
    {
        director.Play(timeline ?? director.Timeline);
        return director.HasCompletedAsync();
    });

    /// <summary>One value in the first frame after this one in which the director has reached the end or stands still at the beginning.</summary>
    public static IObservable<Unit> HasCompletedAsync(this Director director) => Observable.Defer(() =>
    {
        var clock = director.World.Clock;
        var frame = clock.FrameCount;
        return director.World.Updates.Where(_ => clock.FrameCount > frame && director.HasCompleted).Take(1).AsUnit();
    });
}
