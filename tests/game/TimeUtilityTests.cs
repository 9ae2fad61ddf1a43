using Borvane.Game.Core;

namespace Borvane.Tests.Game;

public sealed class TimeUtilityTests
{
    [Theory]
    [InlineData(90061.5, 1, 1, 1, 1)]
    [InlineData(3599.9, 0, 0, 59, 59)]
    [InlineData(0, 0, 0, 0, 0)]
    [InlineData(-5, 0, 0, 0, 0)]
    public void A_countdown_is_split_into_days_hours_minutes_and_seconds(double seconds, int days, int hours, int minutes, int rest) =>
        Assert.Equal(new TimerAttributes(days, hours, minutes, rest), TimeUtility.GetTimerAttributes(seconds));

    [Fact]
    public void Unix_time_survives_the_conversion_and_back() =>
        Assert.Equal(1_766_450_000, TimeUtility.ConvertEpochToTimestamp(1_766_450_000).ToEpoch());
}
