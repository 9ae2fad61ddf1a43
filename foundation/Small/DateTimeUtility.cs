using Borvane.Engine;

namespace Date;

/// <summary>Times as seconds since the first second of 1970, as the backend gives them.</summary>
public static class DateTimeUtility
{
    public const double MINUTE_IN_SECONDS = 60;
    public const double HOUR_IN_SECONDS = 3600;
    public const double DAY_IN_SECONDS = 86400;

    public static double EpochSecondTimeNow => World.Current.Clock.UtcNow.ToEpochSeconds();

    /// <summary>Whether the date is meant in UTC or in local time plays no part.</summary>
    public static double ToEpochSeconds(this DateTime dateTime) => (dateTime - DateTime.UnixEpoch).TotalSeconds;

    public static long ToEpochTicks(this DateTime dateTime) => (dateTime - DateTime.UnixEpoch).Ticks;

    /// <summary>The date in ticks that lies so many seconds after the first of 1970.</summary>
    public static long ToTicks(this double epochSeconds) => DateTime.UnixEpoch.AddSeconds(epochSeconds).Ticks;

    public static void GetCountdownTimerData(this DateTime endDateTime, out int days, out int hours, out int minutes, out int seconds) =>
        GetCountdownTimerDataFromDateTime(World.Current.Clock.UtcNow, endDateTime, out days, out hours, out minutes, out seconds);

    /// <summary>What is left, in whole seconds; nothing once the end is past.</summary>
    public static void GetCountdownTimerDataFromDateTime(
        this DateTime startDateTime, DateTime endDateTime, out int days, out int hours, out int minutes, out int seconds)
    {
        var left = endDateTime > startDateTime ? endDateTime - startDateTime : TimeSpan.Zero;
        days = left.Days;
        hours = left.Hours;
        minutes = left.Minutes;
        seconds = left.Seconds;
    }
}
