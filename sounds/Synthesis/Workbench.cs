namespace Borvane.Sounds.Synthesis;

/// <summary>
/// Reuses the memory in which sounds are made. New arrays would leave hundreds of megabytes of garbage, and collecting it would
/// halt the game. Each thread has its own.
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

    /// <summary>Returns <paramref name="length"/> samples of silence.</summary>
    public static Wave Take(int length)
    {
        var taken = Mine.Reserve(length);
        taken.Span.Clear();
        return taken;
    }

    /// <summary>Runs some work, then frees all memory that it took.</summary>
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

    /// <summary>Runs some work, then frees all memory that it took except for its result.</summary>
    public static Wave Keep(Func<Wave> work)
    {
        // The result is in freed memory now, but at or after the place that is reserved next, so it can still be copied.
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
