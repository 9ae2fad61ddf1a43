namespace Borvane.Client.Ui;

/// <summary>Widens a menu camera's field of view in a narrow window, so that it shows the same width as in a wide one.</summary>
public sealed class MenuShot : Component
{
    private const float Width = 16 / 9f;

    /// <summary>The tangent of half the field of view, for a window that is wide enough.</summary>
    private float spread;

    public required VirtualCamera Camera { get; init; }

    /// <summary>Adds a camera that looks at an object.</summary>
    /// <param name="distance">Metres from the object.</param>
    /// <param name="pitch">Degrees that the camera looks down.</param>
    public static VirtualCamera AddTo(SceneObject target, float distance, float pitch, float fieldOfView, float yaw = 0)
    {
        var camera = target.Add(new VirtualCamera { Distance = distance, Pitch = pitch, Yaw = yaw, FieldOfView = fieldOfView });
        target.Add(new MenuShot { Camera = camera });
        return camera;
    }

    protected override void Created()
    {
        spread = MathF.Tan(Camera.FieldOfView * MathF.PI / 360);
        Update();
    }

    protected override void Update()
    {
        var window = World.View.ScreenSize;
        var narrowness = MathF.Max(1, Width * window.Y / MathF.Max(1, window.X));
        Camera.FieldOfView = MathF.Atan(spread * narrowness) * 360 / MathF.PI;
    }
}
