namespace Borvane.Engine;

/// <summary>Throws sparks from its object along its forward direction, again and again for a while.</summary>
public sealed class SparkSource : Component
{
    private float elapsed;
    private float owed;

    public required SparkBurst Burst { get; init; }

    /// <summary>Bursts a second; with 0 there is one, at the start.</summary>
    public float Rate { get; init; }

    /// <summary>Seconds for which it throws.</summary>
    public float Duration { get; set; } = 1;

    /// <summary>Seconds that each spark lives, in place of what the burst says.</summary>
    public float? StartLifetime { get; set; }

    /// <summary>Off, its time goes on and nothing comes out. So it is on a layer that the camera leaves out, too.</summary>
    public bool IsEmitting { get; set; } = true;

    public bool IsPlaying { get; private set; }

    /// <summary>Its time stands still until this is taken back or it starts anew.</summary>
    public bool IsPaused { get; set; }

    /// <summary>The longest that a spark of it is seen.</summary>
    public float Lifetime => StartLifetime ?? Burst.Seconds.Y;

    /// <summary>Starts from the beginning.</summary>
    public void Play()
    {
        IsPlaying = true;
        IsPaused = false;
        elapsed = 0;
        owed = 1;
    }

    /// <summary>What is in the air stays there for its time.</summary>
    public void Stop() => IsPlaying = false;

    protected override void LateUpdate()
    {
        if (!IsPlaying || IsPaused)
            return;

        for (; owed >= 1; owed--)
        {
            if (IsEmitting && World.View.MainCamera?.Sees(Object.Layer) != false)
                World.View.Sparks.Throw(Position, Object.Forward, StartLifetime is { } seconds ? Burst with { Seconds = new(seconds) } : Burst);
        }

        elapsed += World.Clock.Delta;
        owed += Rate * World.Clock.Delta;
        IsPlaying = elapsed < Duration;
    }

    protected override void Disabled() => IsPlaying = false;
}
