namespace Borvane.Engine;

/// <summary>Random numbers. The same seed gives the same numbers on every machine.</summary>
public sealed class RandomSource
{
    private ulong state;

    public RandomSource(int? seed = null) => Restart(seed ?? Random.Shared.Next());

    /// <summary>Starts the sequence of a seed from its beginning.</summary>
    public void Restart(int seed) => state = (uint)seed;

    /// <summary>A whole number from min up to, but not including, max; min when both are equal.</summary>
    public int Range(int min, int max)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(min, max);
        return (int)(min + (long)(((ulong)((long)max - min) * Next()) >> 32));
    }

    /// <summary>A number from min to max, both included.</summary>
    public float Range(float min, float max) => min + (max - min) * Fraction();

    /// <summary>A number from 0 to 1, both included.</summary>
    public float Fraction() => (Next() >> 8) / (float)0xFFFFFF;

    /// <summary>A number from 0 up to, but not including, 1.</summary>
    public double Share() => Next() / 4294967296.0;

    /// <summary>A random point at most 1 from the origin, evenly distributed over the disc.</summary>
    public Vector2 InUnitDisc()
    {
        var (sine, cosine) = MathF.SinCos(Range(0, MathF.Tau));
        return new Vector2(cosine, sine) * MathF.Sqrt(Fraction());
    }

    // SplitMix64; the upper half of each number is the better one.
    private uint Next()
    {
        state += 0x9E3779B97F4A7C15;
        var mixed = (state ^ (state >> 30)) * 0xBF58476D1CE4E5B9;
        mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EB;
        return (uint)((mixed ^ (mixed >> 31)) >> 32);
    }
}

public sealed partial class World
{
    private RandomSource? random;

    /// <summary>The random numbers that the whole world shares.</summary>
    public RandomSource Random => random ??= new RandomSource(Options.Seed);
}
