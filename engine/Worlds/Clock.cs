namespace Borvane.Engine;

/// <summary>A world's time. It advances only with the world's steps, so that tests can control it.</summary>
public sealed class Clock(WorldOptions options)
{
    private TimeSpan correction;

    /// <summary>Seconds since the world began, at the start of this frame.</summary>
    public double Time { get; private set; }

    /// <summary>Length of this frame in seconds.</summary>
    public float Delta { get; private set; }

    public int FrameCount { get; private set; }

    public DateTime UtcNow => (options.WallClock?.GetUtcNow().UtcDateTime ?? options.StartUtc.AddSeconds(Time)) + correction;

    public DateTime LocalNow => ToLocal(UtcNow);

    /// <summary>Converts a time to the player's time zone.</summary>
    public DateTime ToLocal(DateTime utc) => options.WallClock is { } wall ? TimeZoneInfo.ConvertTimeFromUtc(utc, wall.LocalTimeZone) : utc;

    /// <summary>Sets date and time, as this machine's clock may be wrong.</summary>
    /// <param name="tolerance">Smaller differences are ignored.</param>
    public void Set(DateTime utc, TimeSpan tolerance)
    {
        var difference = utc - UtcNow;
        if (difference.Duration() > tolerance)
            correction += difference;
    }

    internal void Advance(double seconds)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(seconds);
        Time += seconds;
        Delta = (float)seconds;
        FrameCount++;
    }
}
