namespace Borvane.Engine;

/// <summary>Where one layer of one animator is.</summary>
internal sealed class LayerPlayer(AnimatorLayer layer)
{
    /// <summary>Who stands still for hours is past counting: a float would have no room left for the parts of a loop.</summary>
    private const float MostLoops = 1000;

    private int seenVersion;
    private bool isNew = true;
    private float pace;
    private float nextPace;

    public AnimatorLayer Layer { get; } = layer;

    public AnimatorState State { get; private set; } = layer.States[0];

    /// <summary>In lengths of the state, the first loops counted.</summary>
    public float Time { get; private set; }

    /// <summary>Where a transition leads; none outside of one.</summary>
    public AnimatorState? Next { get; private set; }

    public float NextTime { get; private set; }

    /// <summary>How long the transition takes, in seconds.</summary>
    public float Duration { get; private set; }

    public float Elapsed { get; private set; }

    /// <summary>How far the transition is, 0 to 1.</summary>
    public float Progress => Duration > 0 ? Math.Clamp(Elapsed / Duration, 0, 1) : 1;

    public void Play(AnimatorState state, float time)
    {
        State = state;
        Time = time;
        Next = null;
        isNew = true;
    }

    public void Fade(AnimatorState state, float duration, float time, float elapsed)
    {
        Next = state;
        NextTime = time;
        Duration = duration;
        Elapsed = elapsed;
        isNew = true;
        Arrive();
    }

    /// <param name="version">Another one than last time when a parameter has changed. Without that, little has to be looked at.</param>
    public void Advance(float seconds, AnimatorController controller, AnimatorValue[] values, int version, ref ulong used)
    {
        var mayHaveOpened = isNew || version != seenVersion;
        isNew = false;
        seenVersion = version;
        if (mayHaveOpened)
        {
            pace = State.SpeedOf(values) / State.LengthOf(controller, values);
            nextPace = Next is null ? 0 : Next.SpeedOf(values) / Next.LengthOf(controller, values);
        }

        Time += seconds * pace;
        if (Time >= MostLoops)
            Time = MostLoops / 2 + Time % 1;

        if (Next is not null)
        {
            NextTime += seconds * nextPace;
            Elapsed += seconds;
            Arrive();

            // Where it has arrived it stays until the next frame: however slow these are, who watches sees every state.
            return;
        }

        if ((mayHaveOpened || State.HasTimedWays || Layer.HasTimedWays) && (FindOpen(State.Ways, values) ?? FindOpen(Layer.Always, values)) is { } way)
        {
            way.Use(ref used);
            Fade(way.Next, way.Seconds, 0, 0);
        }
    }

    /// <summary>The layer's pose and how much it covers what lies below.</summary>
    public float Pose(AnimatorController controller, AnimatorValue[] values, Span<BonePose> pose, Span<BonePose> other, Span<BonePose> spare)
    {
        var isSeen = State.Pose(controller, values, Time, pose, spare);
        if (Next is null)
            return isSeen ? 1 : 0;

        // Slow at both ends, as bodies move.
        var part = Numbers.Soft(Progress);
        if (!isSeen)
            return Next.Pose(controller, values, NextTime, pose, spare) ? part : 0;

        if (!Next.Pose(controller, values, NextTime, other, spare))
            return 1 - part;

        BonePose.Blend(pose, other, part);
        return 1;
    }

    private void Arrive()
    {
        if (Next is null || Elapsed < Duration)
            return;

        Play(Next, NextTime);
        pace = nextPace;
    }

    private AnimatorTransition? FindOpen(List<AnimatorTransition> ways, AnimatorValue[] values)
    {
        foreach (var way in ways)
        {
            // A state does not begin again because what led there still holds; a trigger starts it anew.
            if (way.IsOpen(values, Time) && (way.Next != State || way.UsesTrigger || ways == State.Ways))
                return way;
        }

        return null;
    }
}
