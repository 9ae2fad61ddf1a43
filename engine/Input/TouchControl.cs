namespace Borvane.Engine;

public enum InteractionState
{
    Normal = 0,
    Highlighted = 1,
    Pressed = 2,
    Disabled = 3,
}

/// <summary>
/// A round button on the screen that is a stick too: while it is pressed, the finger can push in any direction from where it went
/// down. Each finger holds its own control, and the mouse counts as a finger.
/// </summary>
public sealed class TouchControl : Component
{
    /// <summary>The dead zone: no finger keeps quite still.</summary>
    private const float StickRest = 0.2f;

    private readonly ReactiveProperty<InteractionState> state = new();
    private readonly ReactiveProperty<Vector2> stick = new();
    private Pointer? finger;
    private Vector2 pressedAt;
    private IDisposable? following;

    /// <summary>Its centre, in the coordinates of <see cref="ScreenText"/>.</summary>
    public Vector2 Place { get; set; }

    /// <summary>The radius of the button, and the distance to push for full deflection.</summary>
    public float Radius { get; set; } = 50;

    /// <summary>The axes of the on-screen controller that the stick sets.</summary>
    public (OnScreenAxis Horizontal, OnScreenAxis Vertical)? Axes { get; init; }

    public IReadOnlyReactiveProperty<InteractionState> State => state;

    /// <summary>
    /// Its length is 1 at most. It returns to zero after the finger is lifted and <see cref="State"/> has changed.
    /// </summary>
    public IReadOnlyReactiveProperty<Vector2> Stick => stick;

    protected override void Enabled()
    {
        following = World.Input.Pointer.Advanced.Add(_ => Follow(), this);
        state.Value = InteractionState.Normal;
    }

    protected override void Disabled()
    {
        following?.Dispose();
        finger = null;
        state.Value = InteractionState.Disabled;
        Push(Vector2.Zero);
    }

    private void Follow()
    {
        if (finger?.Buttons.IsHeld(MouseButton.Left) != true)
            finger = FindFinger();

        // A released mouse hovers only from the next frame on, so that the state is Normal first, as after a lifted finger.
        var mouse = World.Input.Pointer;
        var isHovering = IsOver(mouse) && mouse.Buttons[MouseButton.Left] is { IsHeld: false, WasHeld: false };
        state.Value = finger is not null ? InteractionState.Pressed : isHovering ? InteractionState.Highlighted : InteractionState.Normal;
        Push(finger is null ? Vector2.Zero : (PlaceOf(finger) - pressedAt) / Radius);
    }

    /// <summary>Finds a finger that just came down here. The mouse is last, because touch screens move it too.</summary>
    private Pointer? FindFinger()
    {
        var touches = World.Input.Touches;
        for (var i = 0; i <= touches.Count; i++)
        {
            var found = i < touches.Count ? touches[i] : World.Input.Pointer;
            if (!found.Buttons.IsPressed(MouseButton.Left) || !IsOver(found))
                continue;

            pressedAt = PlaceOf(found);
            return found;
        }

        return null;
    }

    private bool IsOver(Pointer pointer) => Vector2.Distance(PlaceOf(pointer), Place) <= Radius;

    private Vector2 PlaceOf(Pointer pointer) => pointer.Position / World.View.Screen.Scale;

    private void Push(Vector2 pushed)
    {
        var length = pushed.Length();
        var value = length > StickRest ? pushed / MathF.Max(1, length) : Vector2.Zero;
        if (value == stick.Value)
            return;

        if (Axes is { } axes)
        {
            World.Input.OnScreen[axes.Horizontal] = value.X;
            World.Input.OnScreen[axes.Vertical] = value.Y;
        }

        stick.Value = value;
    }
}
