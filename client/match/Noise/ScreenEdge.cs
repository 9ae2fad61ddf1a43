namespace Borvane.Client.Match.Noise;

/// <summary>Finds where on the edge of a picture something is that lies outside of it.</summary>
public static class ScreenEdge
{
    public static readonly Vector2 Middle = new(0.5f);

    private static readonly Plane Ground = new(Vector3.UnitY, 0);

    /// <summary>The point of the edge on the way from the middle to a place of the world; none when that can be seen.</summary>
    public static bool TryGetViewportPositionAtEdge(Camera camera, Vector3 position, out Vector2 viewportPoint)
    {
        var seen = camera.WorldToViewport(position);
        if (seen.Z < 0)
            seen = camera.WorldToViewport(ClampWorldPositionToCameraProjection(camera, position));
        else if (seen is { X: > 0 and < 1, Y: > 0 and < 1 })
        {
            viewportPoint = default;
            return false;
        }

        var way = new Vector2(seen.X, seen.Y) - Middle;
        viewportPoint = Middle + way * (0.5f / MathF.Max(MathF.Max(MathF.Abs(way.X), MathF.Abs(way.Y)), 1e-5f));
        return true;
    }

    /// <summary>What lies behind a camera is taken to where its view of the ground ends on that side.</summary>
    private static Vector3 ClampWorldPositionToCameraProjection(Camera camera, Vector3 position)
    {
        var (low, high) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var corner in (ReadOnlySpan<Vector2>)[Vector2.Zero, Vector2.UnitX, Vector2.UnitY, Vector2.One])
        {
            var ray = camera.ViewportRay(corner);
            if (!ray.Meets(Ground, out var distance))
                return -position;

            (low, high) = (Vector3.Min(low, ray.At(distance)), Vector3.Max(high, ray.At(distance)));
        }

        return Vector3.Clamp(position, low, high) with { Y = position.Y };
    }
}
