namespace Borvane.Engine;

/// <summary>Shapes as lines, to look at: just what every query sees of them.</summary>
public static class ShapeOutline
{
    private const int Around = 16;

    /// <summary>Every edge of a box in one stroke; a bit for each axis says on which side a corner lies.</summary>
    private static readonly int[] Corners = [0, 1, 3, 2, 0, 4, 5, 1, 5, 7, 3, 7, 6, 2, 6, 4];

    /// <summary>Adds points in the world that one line joins.</summary>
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

    /// <summary>A ring around each end, and the outline seen from the front and from the side.</summary>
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
