namespace Borvane.Engine;

/// <summary>
/// Looks along its object's forward direction. Viewport points run from (0, 0) at the lower left to (1, 1);
/// screen points are pixels from the same corner.
/// </summary>
public sealed class Camera : Component
{
    /// <summary>The vertical field of view in degrees.</summary>
    public float FieldOfView { get; set; } = 38;

    public float Near { get; set; } = 0.5f;

    public float Far { get; set; } = 250;

    /// <summary>One bit for each layer that it sees. Layer 31 is the sign bit.</summary>
    public int LayerMask { get; set; } = -1;

    /// <summary>Cameras with a lower order draw first. The first one is the main camera, which shows the game.</summary>
    public int Order { get; init; }

    /// <summary>Whether all other cameras draw nothing while this is the main camera.</summary>
    public bool HidesOthers { get; init; }

    public Vector2 ScreenSize => World.View.ScreenSize;

    public float AspectRatio => ScreenSize.X / MathF.Max(1, ScreenSize.Y);

    /// <summary>Half the size of the picture one metre away.</summary>
    public Vector2 Spread
    {
        get
        {
            var upright = MathF.Tan(FieldOfView * MathF.PI / 360);
            return new(upright * AspectRatio, upright);
        }
    }

    /// <summary>From world space to clip space, left-handed, with a depth from 0 to 1.</summary>
    public Matrix4x4 ViewProjection =>
        Matrix4x4.CreateLookToLeftHanded(Position, Object.Forward, Object.Up)
        * Matrix4x4.CreatePerspectiveFieldOfViewLeftHanded(FieldOfView * MathF.PI / 180, AspectRatio, Near, Far);

    public bool Sees(int layer) => (LayerMask & 1 << layer) != 0;

    /// <summary>Turns the camera's object towards a point.</summary>
    public void LookAt(Vector3 target) => Object.Forward = target - Position;

    /// <summary>Z is the distance along the view, negative behind the camera.</summary>
    public Vector3 WorldToViewport(Vector3 point)
    {
        var seen = Vector3.Transform(point - Position, Quaternion.Conjugate(Rotation));
        var reach = Spread * MathF.Max(MathF.Abs(seen.Z), 1e-5f) * 2;
        return new(seen.X / reach.X + 0.5f, seen.Y / reach.Y + 0.5f, seen.Z);
    }

    public Vector3 WorldToScreen(Vector3 point)
    {
        var seen = WorldToViewport(point);
        var size = ScreenSize;
        return new(seen.X * size.X, seen.Y * size.Y, seen.Z);
    }

    public Ray ViewportRay(Vector2 point)
    {
        var across = (point * 2 - Vector2.One) * Spread;
        return new(Position, Vector3.Normalize(Vector3.Transform(new Vector3(across, 1), Rotation)));
    }

    public Ray ScreenRay(Vector2 point) => ViewportRay(point / ScreenSize);

    protected override void Enabled() => World.View.Add(this);

    protected override void Disabled() => World.View.Remove(this);
}
