using Borvane.Client.Match.Cameras;

namespace Borvane.Client.Match.Village;

/// <summary>Looks down on somebody and keeps up with him.</summary>
public sealed class MapCamera : Component
{
    private const float DegreesDown = 55;
    private const float Distance = 27;
    private const float CatchesUp = 6;

    private Vector3 focus;

    public required SceneObject Followed { get; init; }

    protected override void Created()
    {
        focus = Followed.Position;
        Rotation = Rotations.FromEuler(new(DegreesDown, 0, 0));
        Object.Add(new OpenRoof { Followed = () => Followed });
    }

    protected override void LateUpdate()
    {
        focus = Vector3.Lerp(focus, Followed.Position, 1 - MathF.Exp(-CatchesUp * World.Clock.Delta));
        Position = focus - Object.Forward * Distance;
    }
}
