namespace Borvane.Engine;

public enum InputDevice
{
    None,
    Keyboard,
    Mouse,
    Gamepad,
}

/// <summary>The controls of a mouse. A notch of the wheel counts as held for the frame in which it is turned.</summary>
public enum MouseControl
{
    Left,
    Right,
    Middle,
    Back,
    Forward,
    WheelUp,
    WheelDown,
}

/// <summary>The controls that trigger each action.</summary>
public abstract class ActionBindings<TAction> : DataAsset
    where TAction : unmanaged, Enum
{
    public Binding<Key>[] Keyboard = [];
    public Binding<MouseControl>[] Mouse = [];
    public Binding<GamepadButton>[] Gamepad = [];

    /// <summary>A stick or trigger also holds its action while it is outside of its dead zone.</summary>
    public Binding<GamepadAxis>[] Sticks = [];

    public Binding<OnScreenButton>[] OnScreenButtons = [];
    public Binding<OnScreenAxis>[] OnScreenSticks = [];

    public sealed class Binding<TControl>
        where TControl : unmanaged, Enum
    {
        public TAction Action;
        public TControl Control;

        /// <summary>The value that it adds to the action's axis; negative for the other direction.</summary>
        public float Scale = 1;
    }
}
