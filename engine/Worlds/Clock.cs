namespace Borvane.Engine;

/// <summary>A world's time. It advances only with the world's steps, so that tests can control it.</summary>
public sealed class Clock(WorldOptions options)
{
    /// <summary>Seconds since the world began, at the start of this frame.</summary>
    public double Time { get; private set; }

    /// <summary>Length of this frame in seconds.</summary>
    public float Delta { get; private set; }

    public int FrameCount { get; private set; }

    public DateTime UtcNow => options.WallClock?.GetUtcNow().UtcDateTime ?? options.StartUtc.AddSeconds(Time);

    public DateTime LocalNow => ToLocal(UtcNow);

    /// <summary>Converts a time to the player's time zone.</summary>
    public DateTime ToLocal(DateTime utc) => options.WallClock is { } wall ? TimeZoneInfo.ConvertTimeFromUtc(utc, wall.LocalTimeZone) : utc;

    internal void Advance(double seconds)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(seconds);
        Time += seconds;
        Delta = (float)seconds;
        FrameCount++;
    }
}
