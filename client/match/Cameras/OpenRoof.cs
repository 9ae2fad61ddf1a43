using Borvane.Game.Match.Maps;

namespace Borvane.Client.Match.Cameras;

/// <summary>Opens the roofs that would hide the followed character, which is in the house or right behind it.</summary>
public sealed class OpenRoof : Component
{
    private const float ChestHeight = 1.2f;

    private readonly List<Roof> roofs = [];

    public required Func<SceneObject?> Followed { get; init; }

    protected override void Started()
    {
        foreach (var piece in Object.Scene!.Objects)
        {
            if (piece.GetInChildren<Roof>() is { } roof)
                roofs.Add(roof);
        }
    }

    protected override void LateUpdate()
    {
        var followed = Followed();
        var eye = World.View.MainCamera;
        var above = followed?.Get<UnderRoof>()?.Roof;
        foreach (var roof in roofs)
        {
            roof.IsEntered = roof == above;
            roof.IsOpen = followed is not null
                && (roof.IsEntered || (eye is not null && roof.Hides(followed.Position + Vector3.UnitY * ChestHeight, eye.Position)));
        }
    }
}
