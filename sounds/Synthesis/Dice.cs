namespace Borvane.Sounds.Synthesis;

/// <summary>Random numbers that are the same on every machine. Each seed gives another variation of a sound.</summary>
public sealed class Dice(uint seed)
{
    private uint state = seed * 2654435761u + 1013904223u | 1u;

    /// <summary>Returns a number from -1 to 1.</summary>
    public float Next()
    {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return (int)state * (1f / 2147483648f);
    }

    public float Between(float low, float high) => low + (high - low) * (Next() * 0.5f + 0.5f);

    /// <summary>Returns the value, changed at random by up to a share of it, so that variations sound different.</summary>
    public float Around(float value, float share = 0.05f) => value * (1 + share * Next());
}
