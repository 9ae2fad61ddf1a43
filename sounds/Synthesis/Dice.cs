namespace Borvane.Sounds.Synthesis;

/// <summary>Chance that is the same on every machine: a seed names a take of a sound.</summary>
public sealed class Dice(uint seed)
{
    private uint state = seed * 2654435761u + 1013904223u | 1u;

    /// <summary>From -1 to 1.</summary>
    public float Next()
    {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return (int)state * (1f / 2147483648f);
    }

    public float Between(float low, float high) => low + (high - low) * (Next() * 0.5f + 0.5f);

    /// <summary>The value, up to a share higher or lower: what keeps takes from sounding alike.</summary>
    public float Around(float value, float share = 0.05f) => value * (1 + share * Next());
}
