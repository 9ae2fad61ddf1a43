namespace Borvane.Game.Items;

/// <summary>Draws arcs on the ground around an object, from straight ahead to the right.</summary>
public static class VisualHelper
{
    /// <summary>Fills the list with as many points as segments. The last point lies one step before the end of the arc.</summary>
    public static void GetArcPoints(float percent, float radius, int segments, List<Vector3> points)
    {
        points.Clear();
        for (var i = 0; i < segments; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau / segments * i * percent);
            points.Add(new(radius * sin, 0, radius * cos));
        }
    }

    public static void DrawArc(LineView line, float percent, float width, float radius, int segments)
    {
        line.IsLocal = true;
        line.StartWidth = line.EndWidth = width;
        GetArcPoints(percent, radius, segments, line.Points);
    }
}
