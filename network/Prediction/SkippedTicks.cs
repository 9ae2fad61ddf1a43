namespace Borvane.Network;

/// <summary>
/// Keeps an owner's count of ticks in step with time. A shot's spread depends on its tick: who could leave out as many as he
/// likes would choose it. Some must be allowed, as a line that was slow for a while looks the same.
/// </summary>
internal struct SkippedTicks
{
    private const double Most = 15;
    private const double Refill = 2;

    /// <summary>Ticks a second by which a lead that is no longer held is forgotten: who hangs back gains no room by it.</summary>
    private const double Forgotten = 0.5;

    private bool hasBegun;
    private double left;
    private double lead;
    private double countedAt;

    /// <param name="now">Seconds of the server.</param>
    /// <param name="rate">Ticks a second.</param>
    public bool Allow(uint tick, double now, double rate)
    {
        var ahead = tick - now * rate;
        if (!hasBegun)
        {
            hasBegun = true;
            left = Most;
            lead = ahead;
            countedAt = now;
            return true;
        }

        left = Math.Min(Most, left + (now - countedAt) * Refill);
        lead -= (now - countedAt) * Forgotten;
        countedAt = now;
        if (ahead <= lead)
            return true;

        if (ahead - lead > left)
            return false;

        left -= ahead - lead;
        lead = ahead;
        return true;
    }
}
