using Borvane.Client.Match.Cameras;

namespace Borvane.Client.Match.Noise;

/// <summary>Finds the point of the screen's edge that lies in the direction of something outside the screen.</summary>
public static class ScreenEdge
{
    public static readonly Vector2 Middle = new(0.5f);

    /// <summary>Returns the point where the line from the middle to a position leaves the screen; false if it doesn't.</summary>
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

    /// <summary>Moves a position behind the camera to the edge of the ground that is visible on that side.</summary>
    private static Vector3 ClampWorldPositionToCameraProjection(Camera camera, Vector3 position) =>
        SeenGround.TryFind(camera, out var seen) ? Vector3.Clamp(position, seen.Min, seen.Max) with { Y = position.Y } : -position;
}
