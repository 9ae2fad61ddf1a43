namespace Borvane.Engine;

/// <summary>The mouse, or a finger in its place.</summary>
public sealed class Pointer(World world)
{
    private Vector2 nextPosition;
    private Vector2 nextWheel;

    /// <summary>Raised once a frame, before the on-screen controller is read.</summary>
    internal Pulse<float> Advanced { get; } = new(world);

    public ButtonSet<MouseButton> Buttons { get; } = new(5);

    /// <summary>Pixels from the lower left corner of the picture.</summary>
    public Vector2 Position { get; private set; }

    public Vector2 Motion { get; private set; }

    /// <summary>Whether the system's cursor is visible over the picture.</summary>
    public bool IsShown { get; set; } = true;

    /// <summary>Notches turned in this frame; up is positive.</summary>
    public Vector2 Wheel { get; private set; }

    public void MoveTo(Vector2 position) => nextPosition = position;

    public void Turn(Vector2 notches) => nextWheel += notches;

    /// <summary>Hides this frame's turn of the wheel from all other code.</summary>
    public void TakeWheel() => Wheel = Vector2.Zero;

    internal void Advance(float seconds)
    {
        Buttons.Advance(seconds);
        Motion = nextPosition - Position;
        Position = nextPosition;
        Wheel = nextWheel;
        nextWheel = Vector2.Zero;
        Advanced.Raise(seconds);
    }
}

/// <summary>A gamepad, whether or not one is plugged in.</summary>
public sealed class Gamepad
{
    private readonly float[] axes = new float[6];

    public string Name { get; set; } = "";

    public bool IsConnected { get; set; }

    public ButtonSet<GamepadButton> Buttons { get; } = new(17);

    public float this[GamepadAxis axis]
    {
        get => axes[(int)axis];
        set => axes[(int)axis] = value;
    }

    public Vector2 LeftStick => new(axes[0], axes[1]);

    public Vector2 RightStick => new(axes[2], axes[3]);

    /// <summary>Releases all buttons, sticks and triggers.</summary>
    public void ReleaseAll()
    {
        Buttons.ReleaseAll();
        Array.Clear(axes);
    }
}

/// <summary>Keyboard, mouse and gamepads as they are in this frame. The window or a test sets them before each step.</summary>
public sealed class InputDevices(World world)
{
    private const int MostTouches = 10;

    private readonly List<char> typed = [];
    private readonly List<char> nextTyped = [];

    /// <summary>Raised once a frame, when all devices have their new state.</summary>
    internal Pulse<float> Advanced { get; } = new(world);

    /// <summary>
    /// Raised once a frame, before the match reads its input, so that menus over it can take the buttons that are meant for them.
    /// Listeners are called in the order in which they subscribed.
    /// </summary>
    public Pulse<float> Offered { get; } = new(world);

    /// <summary>Raised once a frame, after <see cref="Offered"/>: the match gets what has not been taken.</summary>
    internal Pulse<float> Left { get; } = new(world);

    public ButtonSet<Key> Keyboard { get; } = new(352);

    public Pointer Pointer { get; } = new(world);

    /// <summary>The fingers on the screen. Each keeps its index and holds the left button while it touches.</summary>
    public IReadOnlyList<Pointer> Touches { get; } = [.. Enumerable.Range(0, MostTouches).Select(_ => new Pointer(world))];

    public IReadOnlyList<Gamepad> Gamepads { get; } = [new(), new(), new(), new()];

    public OnScreen_Controller OnScreen { get; } = new();

    /// <summary>Letters that were typed in this frame, for text fields.</summary>
    public IReadOnlyList<char> Typed => typed;

    /// <summary>Whether the window has the keyboard focus.</summary>
    public bool HasFocus { get; set; } = true;

    public void Type(char letter) => nextTyped.Add(letter);

    /// <summary>Releases everything, for example when the window loses the focus.</summary>
    public void ReleaseAll()
    {
        Keyboard.ReleaseAll();
        Pointer.Buttons.ReleaseAll();
        foreach (var touch in Touches)
            touch.Buttons.ReleaseAll();

        foreach (var gamepad in Gamepads)
            gamepad.ReleaseAll();
    }

    internal void Advance(float seconds)
    {
        Keyboard.Advance(seconds);
        for (var i = 0; i < Touches.Count; i++)
            Touches[i].Advance(seconds);

        Pointer.Advance(seconds);
        for (var i = 0; i < Gamepads.Count; i++)
            Gamepads[i].Buttons.Advance(seconds);

        OnScreen.Buttons.Advance(seconds);
        typed.Clear();
        typed.AddRange(nextTyped);
        nextTyped.Clear();
        Advanced.Raise(seconds);
        Offered.Raise(seconds);
        Left.Raise(seconds);
    }
}

public sealed partial class World
{
    public InputDevices Input => field ??= new InputDevices(this);
}
