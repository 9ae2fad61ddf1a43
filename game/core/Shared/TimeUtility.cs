using Google.Protobuf.WellKnownTypes;

namespace Borvane.Game.Core;

/// <summary>A time split as countdowns show it.</summary>
public readonly record struct TimerAttributes(int Days, int Hours, int Minutes, int Seconds);

/// <summary>Times as whole seconds since 1970, as the backend counts them.</summary>
public static class TimeUtility
{
    public const double MINUTE_IN_SECONDS = 60;
    public const double HOUR_IN_SECONDS = 3600;
    public const double DAY_IN_SECONDS = 86400;
    public static readonly DateTime EPOCH = DateTime.UnixEpoch;

    public static int GetEpochTimeNow() => (int)DateTimeUtility.EpochSecondTimeNow;

    /// <summary>Ignores the date's time zone.</summary>
    public static int GetEpochTime(DateTime dateTime) => (int)dateTime.ToEpochSeconds();

    public static int ToEpoch(this Timestamp epochTime) => GetEpochTime(epochTime.ToDateTime());

    public static Timestamp ConvertEpochToTimestamp(uint epochTime) => new() { Seconds = epochTime };

    /// <summary>Splits a number of seconds. Fractions of a second are dropped, and a negative time counts as 0.</summary>
    public static TimerAttributes GetTimerAttributes(double countdownDifference)
    {
        var left = TimeSpan.FromSeconds(Math.Max(0, countdownDifference));
        return new(left.Days, left.Hours, left.Minutes, left.Seconds);
    }
}
