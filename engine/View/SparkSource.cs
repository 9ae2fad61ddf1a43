namespace Borvane.Engine;

/// <summary>Emits sparks from its object in its forward direction, again and again for a while.</summary>
public sealed class SparkSource : Component
{
    private float elapsed;
    private float owed;

    public required SparkBurst Burst { get; init; }

    /// <summary>Bursts a second; with 0 there is one, at the start.</summary>
    public float Rate { get; init; }

    /// <summary>Seconds for which it emits.</summary>
    public float Duration { get; set; } = 1;

    /// <summary>The lifetime of each spark in seconds, in place of that of the burst.</summary>
    public float? StartLifetime { get; set; }

    /// <summary>
    /// If false, its time goes on but it emits nothing. The same happens on a layer that the main camera doesn't see.
    /// </summary>
    public bool IsEmitting { get; set; } = true;

    public bool IsPlaying { get; private set; }

    /// <summary>Stops its time until this is reset or <see cref="Play"/> is called.</summary>
    public bool IsPaused { get; set; }

    /// <summary>The longest lifetime of its sparks in seconds.</summary>
    public float Lifetime => StartLifetime ?? Burst.Seconds.Y;

    /// <summary>Starts from the beginning.</summary>
    public void Play()
    {
        IsPlaying = true;
        IsPaused = false;
        elapsed = 0;
        owed = 1;
    }

    /// <summary>Ends the emission. Sparks that are in the air stay until their lifetime is over.</summary>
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
