using Borvane.Client.Match.Cameras;

namespace Borvane.Client.Match.Noise;

/// <summary>Finds where on the edge of a picture something is that lies outside of it.</summary>
public static class ScreenEdge
{
    public static readonly Vector2 Middle = new(0.5f);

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
    private static Vector3 ClampWorldPositionToCameraProjection(Camera camera, Vector3 position) =>
        SeenGround.TryFind(camera, out var seen) ? Vector3.Clamp(position, seen.Min, seen.Max) with { Y = position.Y } : -position;
}
