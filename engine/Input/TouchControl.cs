namespace Borvane.Engine;

public enum InteractionState
{
    Normal = 0,
    Highlighted = 1,
    Pressed = 2,
    Disabled = 3,
}

/// <summary>
/// A round button on the screen and the stick on it: whoever presses it may push on in any direction from where the finger
/// went down. Each finger holds its own; the mouse is one too.
/// </summary>
public sealed class TouchControl : Component
{
    /// <summary>No finger lies quite still.</summary>
    private const float StickRest = 0.2f;

    private readonly ReactiveProperty<InteractionState> state = new();
    private readonly ReactiveProperty<Vector2> stick = new();
    private Pointer? finger;
    private Vector2 pressedAt;
    private IDisposable? following;

    /// <summary>Its middle, where <see cref="ScreenText"/> would draw it.</summary>
    public Vector2 Place { get; set; }

    /// <summary>From the middle to the rim, and from the stick's rest to its end.</summary>
    public float Radius { get; set; } = 50;

    /// <summary>What the stick moves on the on-screen controller.</summary>
    public (OnScreenAxis Horizontal, OnScreenAxis Vertical)? Axes { get; init; }

    public IReadOnlyReactiveProperty<InteractionState> State => state;

    /// <summary>At most one long. It springs back when the finger has gone, after <see cref="State"/> said so.</summary>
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

        // Where a mouse lets go it still hovers, but only from the next frame on: a finger has gone.
        var mouse = World.Input.Pointer;
        var isHovering = IsOver(mouse) && mouse.Buttons[MouseButton.Left] is { IsHeld: false, WasHeld: false };
        state.Value = finger is not null ? InteractionState.Pressed : isHovering ? InteractionState.Highlighted : InteractionState.Normal;
        Push(finger is null ? Vector2.Zero : (PlaceOf(finger) - pressedAt) / Radius);
    }

    /// <summary>One that has just come down here. Where there are fingers the system moves the mouse with the first: it is asked last.</summary>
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
