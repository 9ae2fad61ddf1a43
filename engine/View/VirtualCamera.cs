namespace Borvane.Engine;

/// <summary>
/// A view of its object that the camera can take. Of the enabled virtual cameras the one with the highest priority is active, and
/// among equals the one that was enabled last.
/// </summary>
public sealed class VirtualCamera : Component
{
    public int Priority { get; set; }

    /// <summary>Degrees that it looks down.</summary>
    public float Pitch { get; set; } = 55;

    /// <summary>The direction in which it looks, in degrees clockwise from north.</summary>
    public float Yaw { get; set; }

    /// <summary>Metres from the object.</summary>
    public float Distance { get; set; } = 27;

    /// <summary>The vertical field of view in degrees.</summary>
    public float FieldOfView { get; set; } = 38;

    /// <summary>Whether the camera always cuts to this view. Otherwise it blends to it from nearby.</summary>
    public bool IsCut { get; init; }

    internal CameraShot Shot
    {
        get
        {
            var rotation = Rotations.FromEuler(new(Pitch, Yaw, 0));
            return new(Position - Vector3.Transform(Vector3.UnitZ, rotation) * Distance, rotation, FieldOfView);
        }
    }

    protected override void Enabled() => World.View.VirtualCameras.Add(this);

    protected override void Disabled() => World.View.VirtualCameras.Remove(this);
}

/// <summary>The position, rotation and field of view of a camera.</summary>
internal readonly record struct CameraShot(Vector3 Position, Quaternion Rotation, float FieldOfView)
{
    public static CameraShot Lerp(CameraShot from, CameraShot to, float part) => new(
        Vector3.Lerp(from.Position, to.Position, part),
        Quaternion.Slerp(from.Rotation, to.Rotation, part),
        float.Lerp(from.FieldOfView, to.FieldOfView, part));
}
