namespace Borvane.Engine;

/// <summary>Turns shapes into lines that can be drawn, from the same geometry that queries use.</summary>
public static class ShapeOutline
{
    private const int Around = 16;

    /// <summary>
    /// The corners of a box in an order that covers every edge with a single line. One bit for each axis tells the corner's side.
    /// </summary>
    private static readonly int[] Corners = [0, 1, 3, 2, 0, 4, 5, 1, 5, 7, 3, 7, 6, 2, 6, 4];

    /// <summary>Adds points in world space that are to be joined by a single line.</summary>
    public static void Outline(this Shape shape, List<Vector3> points)
    {
        var body = shape.Measure();
        if (body.Radius > 0)
            AddRound(body, points);
        else
            AddBox(body, points);
    }

    private static void AddBox(in RoundedBox body, List<Vector3> points)
    {
        foreach (var corner in Corners)
        {
            var side = new Vector3(corner & 1, corner >> 1 & 1, corner >> 2) * 2 - Vector3.One;
            points.Add(body.Center + body.ToWorld(body.HalfSize * side));
        }
    }

    /// <summary>A ring around each end, and the outline as seen from the front and from the side.</summary>
    private static void AddRound(in RoundedBox body, List<Vector3> points)
    {
        var right = body.ToWorld(Vector3.UnitX);
        var up = body.ToWorld(Vector3.UnitY);
        var ahead = body.ToWorld(Vector3.UnitZ);
        var top = body.Center + up * body.HalfSize.Y;
        var foot = body.Center - up * body.HalfSize.Y;
        var radius = body.Radius;
        Arc(top, up, right, 0.25f);
        Arc(top, right, ahead, 1);
        Arc(foot, right, ahead, 1);
        Arc(foot, right, -up, 0.5f);
        Arc(top, -right, up, 0.25f);
        Arc(top, up, ahead, 0.25f);
        Arc(foot, ahead, -up, 0.5f);
        Arc(top, -ahead, up, 0.25f);

        void Arc(Vector3 center, Vector3 from, Vector3 to, float turns)
        {
            for (var i = 0; i <= Around * turns; i++)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau * i / Around);
                points.Add(center + (from * cos + to * sin) * radius);
            }
        }
    }
}
