namespace Borvane.Client.Match.Cameras;

/// <summary>Finds the ground that a camera sees, as a bounding box.</summary>
public static class SeenGround
{
    private static readonly Plane Ground = new(Vector3.UnitY, 0);

    /// <summary>False when the camera sees the horizon.</summary>
    public static bool TryFind(Camera camera, out Bounds seen)
    {
        var (low, high) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var corner in (ReadOnlySpan<Vector2>)[Vector2.Zero, Vector2.UnitX, Vector2.UnitY, Vector2.One])
        {
            var ray = camera.ViewportRay(corner);
            if (!ray.Meets(Ground, out var distance))
            {
                seen = default;
                return false;
            }

            (low, high) = (Vector3.Min(low, ray.At(distance)), Vector3.Max(high, ray.At(distance)));
        }

        seen = new(low, high);
        return true;
    }
}
