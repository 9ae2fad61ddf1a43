namespace Borvane.Client.Match;

/// <summary>Tells whether the storm can be in the picture at all.</summary>
public static class ShrinkingRingVisibility
{
    private static readonly Plane Ground = new(Vector3.UnitY, 0);
    private static readonly Vector2[] Corners = [new(0, 0), new(1, 0), new(0, 1), new(1, 1)];

    /// <summary>False only when the ground that the camera sees lies well inside the circle.</summary>
    public static bool IsRingVisible(Vector3 center, float radius, Camera camera)
    {
        var (least, most) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var corner in Corners)
        {
            var ray = camera.ViewportRay(corner);
            if (!ray.Meets(Ground, out var distance))
                return true;

            var point = ray.Origin + ray.Direction * distance;
            (least, most) = (Vector2.Min(least, new(point.X, point.Z)), Vector2.Max(most, new(point.X, point.Z)));
        }

        var size = most - least;
        return radius <= MathF.Max(size.X, size.Y) + Vector2.Distance((least + most) / 2, new(center.X, center.Z));
    }
}
