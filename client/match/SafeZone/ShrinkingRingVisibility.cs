using Borvane.Client.Match.Cameras;

namespace Borvane.Client.Match;

/// <summary>Finds out whether the storm may be visible on the screen.</summary>
public static class ShrinkingRingVisibility
{
    /// <summary>False only when the ground that the camera sees is well inside the circle.</summary>
    public static bool IsRingVisible(Vector3 center, float radius, Camera camera) =>
        !SeenGround.TryFind(camera, out var seen)
        || radius <= MathF.Max(seen.Size.X, seen.Size.Z) + (seen.Center - center).Flat().Length();
}
