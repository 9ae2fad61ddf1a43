namespace Borvane.Client.Ui;

/// <summary>The camera that the menus look through, and the progress of the blend to it.</summary>
public sealed class MenuCameraModel
{
    private const int DefaultCameraPriority = 10;
    private const int ActiveCameraPriority = 11;

    /// <summary>The camera that a screen asked for last.</summary>
    public ReactiveProperty<VirtualCamera?> ActiveCamera { get; } = new();

    public ReactiveProperty<bool> IsBlending { get; } = new();

    /// <summary>0 to 100 during a blend, 100 in the frame after it has ended, and -1 at rest.</summary>
    public ReactiveProperty<int> BlendProgress { get; } = new();

    /// <summary>Switches the menus to a camera. Returns false when they use it already.</summary>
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
