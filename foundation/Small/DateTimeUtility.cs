using Borvane.Engine;

namespace Date;

/// <summary>Converts dates to and from Unix time, which the backend uses.</summary>
public static class DateTimeUtility
{
    public const double MINUTE_IN_SECONDS = 60;
    public const double HOUR_IN_SECONDS = 3600;
    public const double DAY_IN_SECONDS = 86400;

    public static double EpochSecondTimeNow => World.Current.Clock.UtcNow.ToEpochSeconds();

    /// <summary>Ignores whether the date is in UTC or in local time.</summary>
    public static double ToEpochSeconds(this DateTime dateTime) => (dateTime - DateTime.UnixEpoch).TotalSeconds;

    public static long ToEpochTicks(this DateTime dateTime) => (dateTime - DateTime.UnixEpoch).Ticks;

    /// <summary>Returns the ticks of a date that is given in Unix time.</summary>
    public static long ToTicks(this double epochSeconds) => DateTime.UnixEpoch.AddSeconds(epochSeconds).Ticks;

    public static void GetCountdownTimerData(this DateTime endDateTime, out int days, out int hours, out int minutes, out int seconds) =>
        GetCountdownTimerDataFromDateTime(World.Current.Clock.UtcNow, endDateTime, out days, out hours, out minutes, out seconds);

    /// <summary>Returns the remaining time in whole seconds, all 0 once the end has passed.</summary>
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
