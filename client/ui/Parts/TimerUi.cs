using Borvane.Game.Core;

namespace Borvane.Client.Ui;

/// <summary>Shows how long it is until something happens.</summary>
public sealed class TimerUi : Component
{
    private const double SecondsInMinute = 60;

    private double countdown;
    private string blankTimerText = "";

    public required Label TimerText { get; init; }

    /// <summary>Whether to hide the seconds. The minute that is running then counts as a whole one.</summary>
    public bool ExcludeSeconds { get; init; }

    /// <summary>
    /// Counts down to a Unix time in seconds, until the group is disposed. After that time, it shows the blank text.
    /// </summary>
    public void Initialize(double countdownToEpoch, CompositeDisposable disposables, string? blankTimerText = null)
    {
        countdown = countdownToEpoch;
        this.blankTimerText = blankTimerText ?? "-";
        Refresh();
        World.Every(1).Listen(this, disposables, _ => Refresh());
    }

    private void Refresh()
    {
        var left = countdown - DateTimeUtility.EpochSecondTimeNow;
        TimerText.Text = left <= 0 ? blankTimerText : Format(TimeUtility.GetTimerAttributes(ExcludeSeconds ? left + SecondsInMinute : left));
    }

    private string Format(TimerAttributes left)
    {
        var (days, hours, minutes, seconds) = left;
        return (days, ExcludeSeconds) switch
        {
            (0, false) => string.Format(ScriptLocalization.ui_timer_hour_minute_second, $"{hours:00}", $"{minutes:00}", $"{seconds:00}"),
            (0, true) => string.Format(ScriptLocalization.ui_timer_hour_minute, $"{hours:00}", $"{minutes:00}"),
            (_, false) => string.Format(ScriptLocalization.ui_timer_day_hour_minute_second, days, $"{hours:00}", $"{minutes:00}", $"{seconds:00}"),
            (_, true) => string.Format(ScriptLocalization.ui_timer_day_hour_minute, days, $"{hours:00}", $"{minutes:00}"),
        };
    }
}
