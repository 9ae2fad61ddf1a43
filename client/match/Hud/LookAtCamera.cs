namespace Borvane.Client.Match.Hud;

/// <summary>Turns a flat thing in the world so that the player sees it from the front.</summary>
public sealed class LookAtCamera : Component
{
    private Camera? mainCamera;

    protected override void Update()
    {
        if (mainCamera is not { IsDestroyed: false })
            mainCamera = World.View.MainCamera;

        if (mainCamera is not null)
            Object.Forward = mainCamera.Object.Forward;
    }
}
