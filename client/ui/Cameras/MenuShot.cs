namespace Borvane.Client.Ui;

/// <summary>Lets a menu's camera see as much in a narrow window as in a wide one: it stands further away.</summary>
public sealed class MenuShot : Component
{
    private const float Width = 16 / 9f;

    public required VirtualCamera Camera { get; init; }

    /// <summary>Metres, in a window that is wide enough.</summary>
    public required float Distance { get; init; }

    /// <summary>A shot that looks at the object from some way off, from a little above.</summary>
    public static VirtualCamera AddTo(SceneObject target, float distance, float pitch, float fieldOfView, float yaw = 0)
    {
        var camera = target.Add(new VirtualCamera { Distance = distance, Pitch = pitch, Yaw = yaw, FieldOfView = fieldOfView, Priority = 10 });
        target.Add(new MenuShot { Camera = camera, Distance = distance });
        return camera;
    }

    protected override void Created() => Update();

    protected override void Update()
    {
        var window = World.View.ScreenSize;
        Camera.Distance = Distance * MathF.Max(1, Width * window.Y / MathF.Max(1, window.X));
    }
}
