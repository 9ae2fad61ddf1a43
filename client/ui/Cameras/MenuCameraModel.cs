namespace Borvane.Client.Ui;

/// <summary>Which camera the menus look through, and how far it has come there.</summary>
public sealed class MenuCameraModel
{
    private const int DefaultCameraPriority = 10;
    private const int ActiveCameraPriority = 11;

    /// <summary>The one that the screens asked for last.</summary>
    public ReactiveProperty<VirtualCamera?> ActiveCamera { get; } = new();

    public ReactiveProperty<bool> IsBlending { get; } = new();

    /// <summary>0 to 100 on the way, 100 in the frame after the camera has arrived, and -1 at rest.</summary>
    public ReactiveProperty<int> BlendProgress { get; } = new();

    /// <summary>Lets the menus look through another camera; false when they do already.</summary>
    public bool TurnTo(VirtualCamera camera)
    {
        if (ActiveCamera.Value == camera)
            return false;

        if (ActiveCamera.Value is { } former)
            former.Priority = DefaultCameraPriority;

        camera.Priority = ActiveCameraPriority;
        ActiveCamera.Value = camera;
        return true;
    }
}
