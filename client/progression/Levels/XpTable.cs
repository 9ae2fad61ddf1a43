namespace Borvane.Client.Progression;

/// <summary>
/// Reads a table that says with how much experience in all each level begins, level 1 in the first place. Who has no level yet
/// counts as at the beginning of level 1.
/// </summary>
public static class XpTable
{
    /// <summary>All that a player has earned who has so much within his level.</summary>
    public static int TotalXp(this IReadOnlyList<uint> table, int level, int xpInLevel) =>
        (int)table[Math.Clamp(level - 1, 0, table.Count - 1)] + xpInLevel;

    /// <summary>How much leads from a level to the next; behind the last one there is none that could be reached.</summary>
    public static int XpOfLevel(this IReadOnlyList<uint> table, int level) =>
        level >= table.Count ? int.MaxValue : (int)(level < 1 ? table[level] : table[level] - table[level - 1]);
}
