namespace Borvane.Engine;

/// <summary>A hash of texts that is the same on every machine and in every run.</summary>
public static class StableHash
{
    public const uint Seed = 2166136261;

    public static uint Of(string text, uint seed = Seed)
    {
        foreach (var letter in text)
            seed = (seed ^ letter) * 16777619;

        return seed;
    }
}
