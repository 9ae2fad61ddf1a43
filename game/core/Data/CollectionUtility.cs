using System.Diagnostics.CodeAnalysis;

namespace Borvane.Game.Core;

/// <summary>Random picks and shuffles.</summary>
public static class CollectionUtility
{
    private static RandomSource RNG => World.Current.Random;

    /// <summary>
    /// Picks a random element, all with the same probability. Returns false and the index -1 if there are none.
    /// </summary>
    public static bool GetRandom<T>(this IReadOnlyList<T> list, out int index, [MaybeNullWhen(false)] out T result)
    {
        if (list.Count == 0)
        {
            index = -1;
            result = default;
            return false;
        }

        index = RNG.Range(0, list.Count);
        result = list[index];
        return true;
    }

    /// <inheritdoc cref="GetRandom{T}(IReadOnlyList{T}, out int, out T)"/>
    public static bool GetRandom<T>(this IEnumerable<T> sequence, out int index, [MaybeNullWhen(false)] out T result) =>
        GetRandom(sequence as IReadOnlyList<T> ?? [.. sequence], out index, out result);

    public static void Shuffle<T>(this IList<T> list)
    {
        for (var n = list.Count; n > 1; n--)
        {
            var k = RNG.Range(0, n);
            (list[k], list[n - 1]) = (list[n - 1], list[k]);
        }
    }
}

/// <summary>Random values of a curve.</summary>
public static class AnimationCurveUtility
{
    /// <summary>The curve's value at a random place between 0 and 1.</summary>
    public static float Roll(this AnimationCurve curve) => curve.Evaluate(World.Current.Random.Fraction());
}
