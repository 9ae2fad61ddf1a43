namespace Borvane.Game.Abilities;

public static class CollectionExtensions
{
    /// <summary>Returns the index of the first element that matches, or -1.</summary>
    public static int FindIndex<T>(this IReadOnlyList<T> source, Predicate<T> match)
    {
        for (var i = 0; i < source.Count; i++)
        {
            if (match(source[i]))
                return i;
        }

        return -1;
    }
}
