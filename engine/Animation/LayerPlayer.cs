namespace Borvane.Engine;

/// <summary>Plays one layer of one animator.</summary>
internal sealed class LayerPlayer(AnimatorLayer layer)
{
    /// <summary>The most loops to count: after hours of them, a float has no precision left for the time within one.</summary>
    private const float MostLoops = 1000;

    private int seenVersion;
    private bool isNew = true;
    private float pace;
    private float nextPace;

    public AnimatorLayer Layer { get; } = layer;

    public AnimatorState State { get; private set; } = layer.States[0];

    /// <summary>In lengths of the state, including completed loops up to <see cref="MostLoops"/>.</summary>
    public float Time { get; private set; }

    /// <summary>The state to which the current transition leads; null outside of a transition.</summary>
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

    /// <param name="version">
    /// Differs from the last call after a change of a parameter. If it doesn't, only transitions that depend on the time are checked.
    /// </param>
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

            // Stays in a new state until the next frame, so that each state is visible however slow the frames are.
            return;
        }

        if ((mayHaveOpened || State.HasTimedWays || Layer.HasTimedWays) && (FindOpen(State.Ways, values) ?? FindOpen(Layer.Always, values)) is { } way)
        {
            way.Use(ref used);
            Fade(way.Next, way.Seconds, 0, 0);
        }
    }

    /// <summary>Writes the layer's pose and returns its weight over the layers below.</summary>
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
            // A state isn't restarted because the conditions that led to it still hold; only a trigger restarts it.
            if (way.IsOpen(values, Time) && (way.Next != State || way.UsesTrigger || ways == State.Ways))
                return way;
        }

        return null;
    }
}
