using Borvane.Engine;

namespace Borvane.Desktop.Drawing;

/// <summary>Computes the sun's view of the area that a camera sees, for the shadow map.</summary>
internal static class SunEye
{
    private const float Nearest = 75, Tallest = 7, SizeStep = 8, Behind = 60;

    /// <summary>
    /// Moves the area in whole pixels of the map and keeps its size, so that the edges of shadows don't flicker.
    /// </summary>
    public static Matrix4x4 ViewProjection(Camera camera, Vector3 sun, int mapSize)
    {
        var view = Matrix4x4.CreateLookToLeftHanded(Vector3.Zero, -sun, MathF.Abs(sun.Y) > 0.99f ? Vector3.UnitZ : Vector3.UnitY);
        var (low, high) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        // From high up the camera sees farther, and coarser shadows are less noticeable.
        var farthest = MathF.Max(Nearest, camera.Position.Y * 2.2f);
        for (var corner = 0; corner < 4; corner++)
        {
            var ray = camera.ViewportRay(new(corner & 1, corner >> 1));
            foreach (var height in (ReadOnlySpan<float>)[0, Tallest])
            {
                var meets = ray.Meets(new Plane(0, 1, 0, -height), out var distance);
                var seen = Vector3.Transform(ray.At(meets ? MathF.Min(distance, farthest) : farthest), view);
                low = Vector2.Min(low, new(seen.X, seen.Y));
                high = Vector2.Max(high, new(seen.X, seen.Y));
            }
        }

        var size = MathF.Ceiling(MathF.Max(high.X - low.X, high.Y - low.Y) / SizeStep + 0.25f) * SizeStep;
        var pixel = size / mapSize;
        var center = (low + high) / 2 / pixel;
        center = new Vector2(MathF.Round(center.X), MathF.Round(center.Y)) * pixel;
        var depth = Vector3.Transform(camera.Position with { Y = 0 }, view).Z;
        var behind = MathF.Max(Behind, size / 2);
        return view * Matrix4x4.CreateOrthographicOffCenterLeftHanded(
            center.X - size / 2, center.X + size / 2, center.Y - size / 2, center.Y + size / 2, depth - behind, depth + behind);
    }
}
