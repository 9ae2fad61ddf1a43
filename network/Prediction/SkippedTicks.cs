namespace Borvane.Network;

/// <summary>
/// A token bucket that keeps an owner's count of ticks in step with time. A shot's spread depends on its tick: who could leave out
/// as many as he likes would choose it. Some must be allowed, as a line that was slow for a while looks the same.
/// </summary>
internal struct SkippedTicks
{
    private const double Most = 15;

    /// <summary>Ticks a second; more than an owner gains who counts faster because his records come late.</summary>
    private const double Refill = 2;

    /// <summary>Seconds in which most of what a silence left over is forgotten: long enough for all that a line held back.</summary>
    private const double Memory = 0.25;

    private DateTime countedAt;
    private double room;
    private bool isRefusing;

    /// <param name="ticks">From the last record that was allowed to this one.</param>
    /// <param name="now">The server's time.</param>
    /// <param name="rate">Ticks a second.</param>
    public bool Allow(uint ticks, DateTime now, double rate)
    {
        if (countedAt == default)
        {
            countedAt = now;
            room = Most;
            return true;
        }

        var passed = Math.Max(0, (now - countedAt).TotalSeconds);
        countedAt = now;
        if (room > Most && !isRefusing)
            room = Most + (room - Most) * Math.Exp(-passed / Memory);

        // Who is refused stands still meanwhile, so he may catch up: else one halt of the server would shut him out for long.
        room += passed * (isRefusing ? 2 * rate : rate + Refill);
        isRefusing = ticks > room;
        if (isRefusing)
            return false;

        room -= ticks;
        return true;
    }
}
