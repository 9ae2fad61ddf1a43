namespace Borvane.Engine;

/// <summary>
/// Moves its object's camera to the active virtual camera. When another one becomes active it blends to it, or cuts if that is
/// far away or marked as a cut.
/// </summary>
public sealed class CameraBrain : Component
{
    private const float FarthestGlide = 30;

    private Camera camera = null!;
    private CameraShot left;
    private float blended;

    /// <summary>Seconds that a blend takes; 0 cuts.</summary>
    public float BlendDuration { get; set; } = 0.5f;

    /// <summary>The active virtual camera, at which the camera is or to which it blends.</summary>
    public VirtualCamera? Live { get; private set; }

    public bool IsBlending => Live is not null && blended < BlendDuration;

    /// <summary>The weight of the active virtual camera in the blend, from 0 to 1.</summary>
    public float BlendWeight => IsBlending ? Numbers.Soft(blended / BlendDuration) : 1;

    protected override void Created()
    {
        camera = Get<Camera>()!;
        World.ViewUpdates.Listen(this, Place);
    }

    private void Place(float delta)
    {
        World.View.Jolt.Advance(delta);
        if (!IsActiveAndEnabled || Choose() is not { } chosen)
            return;

        if (chosen != Live)
        {
            left = new(Position, Rotation, camera.FieldOfView);
            blended = Live is null || chosen.IsCut || Vector3.Distance(Position, chosen.Shot.Position) > FarthestGlide ? BlendDuration : 0;
            Live = chosen;
        }

        blended = MathF.Min(blended + delta, BlendDuration);
        var shot = CameraShot.Lerp(left, chosen.Shot, BlendWeight);
        Position = shot.Position + World.View.Jolt.Offset;
        Rotation = shot.Rotation;
        camera.FieldOfView = shot.FieldOfView;
    }

    private VirtualCamera? Choose()
    {
        VirtualCamera? chosen = null;
        foreach (var candidate in World.View.VirtualCameras)
        {
            if (chosen is null || candidate.Priority >= chosen.Priority)
                chosen = candidate;
        }

        return chosen;
    }
}
