namespace Borvane.Client.Progression;

/// <summary>
/// Reads a table with the total experience at which each level begins. Its first entry is that of level 1. A player without a
/// level counts as being at the beginning of level 1.
/// </summary>
public static class XpTable
{
    /// <summary>The total experience of a player with this level and this experience within it.</summary>
    public static int TotalXp(this IReadOnlyList<uint> table, int level, int xpInLevel) =>
        (int)table[Math.Clamp(level - 1, 0, table.Count - 1)] + xpInLevel;

    /// <summary>The experience that leads from a level to the next one; <see cref="int.MaxValue"/> for the last level.</summary>
    public static int XpOfLevel(this IReadOnlyList<uint> table, int level) =>
        level >= table.Count ? int.MaxValue : (int)(level < 1 ? table[level] : table[level] - table[level - 1]);
}
