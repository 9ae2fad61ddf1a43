namespace Borvane.Sounds.Synthesis;

/// <summary>
/// Memory for sounds in the making, used again for each of them. Arrays would be garbage by the hundred megabytes, and the game
/// would stand still whenever it is collected. Each thread has its own.
/// </summary>
internal sealed class Workbench
{
    private const int BoardLength = 1 << 20;

    [ThreadStatic]
    private static Workbench? mine;

    private readonly List<float[]> boards = [];
    private int board;
    private int used;

    private static Workbench Mine => mine ??= new();

    /// <summary>Silence of so many samples.</summary>
    public static Wave Take(int length)
    {
        var taken = Mine.Reserve(length);
        taken.Span.Clear();
        return taken;
    }

    /// <summary>Does some work and clears away whatever it took.</summary>
    public static T Use<T>(Func<T> work)
    {
        var bench = Mine;
        var (firstBoard, firstUsed) = (bench.board, bench.used);
        try
        {
            return work();
        }
        finally
        {
            bench.board = firstBoard;
            bench.used = firstUsed;
        }
    }

    /// <summary>The same, but for its result.</summary>
    public static Wave Keep(Func<Wave> work)
    {
        // It lies higher on the bench than what is reserved now, or on the very place.
        var made = Use(work);
        var kept = Mine.Reserve(made.Length);
        made.Span.CopyTo(kept.Span);
        return kept;
    }

    private Wave Reserve(int length)
    {
        while (board < boards.Count && boards[board].Length - used < length)
        {
            board++;
            used = 0;
        }

        if (board == boards.Count)
            boards.Add(new float[Math.Max(BoardLength, length)]);

        used += length;
        return new(boards[board], used - length, length);
    }
}
