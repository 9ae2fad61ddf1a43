namespace Borvane.Desktop.Drawing;

/// <summary>Turns an outline into a signed distance field: 0.5 is the outline itself, higher values are inside.</summary>
internal static class DistanceField
{
    public static byte[] Draw(List<(Vector2 From, Vector2 To)> lines, Vector2 corner, float scale, int columns, int rows, int reach)
    {
        var nearest = new float[columns * rows];
        var inside = new int[columns * rows];
        Array.Fill(nearest, reach * reach);
        foreach (var (from, to) in lines)
        {
            var (a, b) = (from * scale - corner, to * scale - corner);
            Measure(a, b, nearest, columns, rows, reach);
            Cross(a, b, inside, columns, rows);
        }

        var pixels = new byte[columns * rows];
        for (var row = 0; row < rows; row++)
        {
            var winding = 0;
            for (var column = 0; column < columns; column++)
            {
                var i = row * columns + column;
                winding += inside[i];
                var distance = MathF.Sqrt(nearest[i]) / reach / 2;
                pixels[i] = (byte)MathF.Round(255 * Math.Clamp(winding != 0 ? 0.5f + distance : 0.5f - distance, 0, 1));
            }
        }

        return pixels;
    }

    private static void Measure(Vector2 a, Vector2 b, float[] nearest, int columns, int rows, int reach)
    {
        var (low, high) = (Vector2.Min(a, b) - new Vector2(reach), Vector2.Max(a, b) + new Vector2(reach));
        var along = b - a;
        var scale = 1 / along.LengthSquared();
        for (var row = Math.Max(0, (int)low.Y); row < Math.Min(rows, (int)high.Y + 1); row++)
        {
            for (var column = Math.Max(0, (int)low.X); column < Math.Min(columns, (int)high.X + 1); column++)
            {
                var off = new Vector2(column + 0.5f, row + 0.5f) - a;
                var part = Math.Clamp(Vector2.Dot(off, along) * scale, 0, 1);
                ref var known = ref nearest[row * columns + column];
                known = MathF.Min(known, (off - along * part).LengthSquared());
            }
        }
    }

    /// <summary>Marks where each row of pixels crosses the line, and in which direction.</summary>
    private static void Cross(Vector2 a, Vector2 b, int[] inside, int columns, int rows)
    {
        if (a.Y == b.Y)
            return;

        var (low, high, way) = a.Y < b.Y ? (a, b, 1) : (b, a, -1);
        for (var row = Math.Max(0, (int)MathF.Ceiling(low.Y - 0.5f)); row < rows && row + 0.5f < high.Y; row++)
        {
            var x = low.X + (high.X - low.X) * (row + 0.5f - low.Y) / (high.Y - low.Y);
            var column = Math.Max(0, (int)MathF.Ceiling(x - 0.5f));
            if (column < columns)
                inside[row * columns + column] += way;
        }
    }
}
