namespace Borvane.Engine;

/// <summary>Suggests the name that was probably meant.</summary>
internal static class NearMiss
{
    /// <summary>Returns ": did you mean 'rifle'?", or the other advice when no name is similar.</summary>
    public static string Suggest(string wrong, IEnumerable<string> names, string otherwise)
    {
        var near = names
            .Select(name => (Name: name, Distance: Distance(wrong, name)))
            .Where(found => found.Distance <= Math.Min(3, wrong.Length / 3))
            .OrderBy(found => found.Distance)
            .ThenBy(found => found.Name, StringComparer.Ordinal)
            .FirstOrDefault();
        return near.Name is null ? $": {otherwise}" : $": did you mean '{near.Name}'?";
    }

    /// <summary>The edit distance (letters added, removed, changed or swapped), ignoring case and underscores.</summary>
    private static int Distance(string one, string other)
    {
        one = one.Replace("_", "").ToLowerInvariant();
        other = other.Replace("_", "").ToLowerInvariant();
        if (Math.Abs(one.Length - other.Length) > 3)
            return int.MaxValue;

        var costs = new int[one.Length + 1, other.Length + 1];
        for (var i = 0; i <= one.Length; i++)
        {
            for (var k = 0; k <= other.Length; k++)
            {
                if (i == 0 || k == 0)
                {
                    costs[i, k] = i + k;
                    continue;
                }

                var change = one[i - 1] == other[k - 1] ? 0 : 1;
                costs[i, k] = Math.Min(Math.Min(costs[i - 1, k], costs[i, k - 1]) + 1, costs[i - 1, k - 1] + change);
                if (i > 1 && k > 1 && one[i - 1] == other[k - 2] && one[i - 2] == other[k - 1])
                    costs[i, k] = Math.Min(costs[i, k], costs[i - 2, k - 2] + 1);
            }
        }

        return costs[one.Length, other.Length];
    }
}
