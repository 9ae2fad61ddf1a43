namespace Borvane.Client.Match;

/// <summary>
/// Looks down on somebody and keeps up with him. W, A, S and D or the arrows move it freely, Tab follows the next one, the
/// wheel goes nearer.
/// </summary>
public sealed class MapCamera : Component
{
    /// <summary>Degrees that it looks down.</summary>
    public float Pitch { get; set; } = 55;

    /// <summary>Metres from what it looks at.</summary>
    public float Distance { get; set; } = 27;

    /// <summary>Whom it follows, one at a time.</summary>
    public required IReadOnlyList<SceneObject> Targets { get; init; }

    /// <summary>Metres a second when it is moved by keys.</summary>
    public float Speed { get; set; } = 25;

    private int followed;
    private bool isFree;
    private Vector3 focus;

    protected override void Created() => Object.Add(new OpenRoof { Followed = () => isFree || Targets.Count == 0 ? null : Targets[followed] });

    protected override void Started()
    {
        focus = Targets.Count > 0 ? Targets[0].Position : Vector3.Zero;
        Place();
    }

    protected override void LateUpdate()
    {
        var (keys, delta) = (World.Input.Keyboard, World.Clock.Delta);
        if (keys.IsPressed(Key.Tab) && Targets.Count > 0)
            (followed, isFree) = (isFree ? followed : (followed + 1) % Targets.Count, false);

        var push = new Vector3(Push(Key.D, Key.Right) - Push(Key.A, Key.Left), 0, Push(Key.W, Key.Up) - Push(Key.S, Key.Down));
        isFree |= push != Vector3.Zero;
        Distance = Math.Clamp(Distance * (1 - World.Input.Pointer.Wheel.Y * 0.1f), 8, 90);
        if (isFree)
            focus += push.Unit() * Speed * delta;
        else if (Targets.Count > 0)
            focus = Vector3.Lerp(focus, Targets[followed].Position, 1 - MathF.Exp(-6 * delta));

        Place();
    }

    private float Push(Key one, Key other) =>
        World.Input.Keyboard.IsHeld(one) || World.Input.Keyboard.IsHeld(other) ? 1 : 0;

    private void Place()
    {
        Object.Rotation = Rotations.FromEuler(new(Pitch, 0, 0));
        Object.Position = focus - Object.Forward * Distance;
    }
}
