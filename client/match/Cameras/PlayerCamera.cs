using Borvane.Game.Abilities;
using Borvane.Game.Character;

namespace Borvane.Client.Match.Cameras;

/// <summary>Keeps the player's own character in the middle. One of the character's attributes sets the zoom.</summary>
public sealed class PlayerCamera : Component, IMatchCamera
{
    private PlayerManager? playerManager;
    private float zoomDefaultValue;
    private float zoomFrom;
    private float zoomTo;
    private float zoomed;

    public required AttributeScriptableObject ZoomAttribute { get; init; }

    public required VirtualCamera MatchCamera { get; init; }

    /// <summary>Seconds.</summary>
    public float ZoomInterpolationDuration { get; init; } = 0.2f;

    public void Initialize()
    {
        IsEnabled = MatchCamera.IsEnabled = true;
        ServiceLocator.TryResolve(out playerManager);
    }

    public void Cleanup()
    {
        IsEnabled = MatchCamera.IsEnabled = false;
        playerManager = null;
    }

    public float GetZoomValue() =>
        playerManager?.PlayerEntity.Value?.AttributeComponent is { } attributes && attributes.GetAttributeValue(ZoomAttribute, out var zoom)
            ? zoom.CurrentValue
            : zoomDefaultValue;

    /// <summary>Changes the field of view smoothly, from its current value.</summary>
    public void UpdateCameraFieldOfView(float value)
    {
        zoomFrom = MatchCamera.FieldOfView;
        zoomTo = value;
        zoomed = 0;
    }

    protected override void Created() => zoomDefaultValue = zoomFrom = zoomTo = MatchCamera.FieldOfView;

    protected override void LateUpdate()
    {
        if (playerManager?.PlayerEntity.Value is { } character)
            Position = character.GraphicalObject.Position;

        if (GetZoomValue() is var zoom && zoom != zoomTo)
            UpdateCameraFieldOfView(zoom);

        zoomed = MathF.Min(zoomed + World.Clock.Delta, ZoomInterpolationDuration);
        MatchCamera.FieldOfView = float.Lerp(zoomFrom, zoomTo, zoomed / ZoomInterpolationDuration);
    }
}
