using Borvane.Client.Match.Cameras;

namespace Borvane.Client.Match.Village;

/// <summary>Looks down on an object and follows it.</summary>
public sealed class MapCamera : Component
{
    private const float CatchesUp = 6;

    public required SceneObject Followed { get; init; }

    protected override void Created()
    {
        Position = Followed.Position;
        Object.Add(new VirtualCamera());
        Object.Add(new OpenRoof { Followed = () => Followed });
    }

    protected override void LateUpdate() =>
        Position = Vector3.Lerp(Position, Followed.Position, 1 - MathF.Exp(-CatchesUp * World.Clock.Delta));
}
