namespace Borvane.Network;

/// <summary>
/// A token bucket that limits how many ticks an owner may skip. A shot's spread depends on its tick, so a client that skips at will
/// could choose its spread. Some skipping has to be allowed, as a connection that was slow for a while looks the same.
/// </summary>
internal struct SkippedTicks
{
    private const double Most = 15;

    /// <summary>Extra ticks allowed per second: more than an honest owner gains by ticking faster when its records arrive late.</summary>
    private const double Refill = 2;

    /// <summary>Seconds in which most of the surplus from a pause decays: long enough to accept everything that was delayed.</summary>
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

        // An owner that is refused stands still, so it may catch up at double speed. Otherwise one stall of the server would lock it
        // out for long.
        room += passed * (isRefusing ? 2 * rate : rate + Refill);
        isRefusing = ticks > room;
        if (isRefusing)
            return false;

        room -= ticks;
        return true;
    }
}
