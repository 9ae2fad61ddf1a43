using System.Runtime.CompilerServices;

namespace Borvane.Engine;

/// <summary>
/// The player's input as actions, independent of the device. Several controls may be bound to one action: it is held while one of
/// them is, and its axis is their sum. Buttons that were taken, for example by a menu, are ignored.
/// </summary>
public sealed class ActionMap<TAction>
    where TAction : unmanaged, Enum
{
    /// <summary>The dead zone: no stick returns exactly to its centre.</summary>
    private const float StickRest = 0.2f;

    private readonly InputDevices devices;
    private readonly ActionBindings<TAction> bindings;
    private readonly float[] axes;
    private readonly bool[] isFed;

    public ActionMap(InputDevices devices, ActionBindings<TAction> bindings)
    {
        this.devices = devices;
        this.bindings = bindings;
        var count = Enum.GetValues<TAction>().Max(Index) + 1;
        axes = new float[count];
        isFed = new bool[count];
        Buttons = new(count);
        devices.Advanced.Add(Read, this);
        devices.Left.Add(_ => DropTaken(), this);
    }

    /// <summary>Every action as a button.</summary>
    public ButtonSet<TAction> Buttons { get; }

    /// <summary>Off on touch screens, where only the controls on the screen may react to a finger.</summary>
    public bool ReadsMouse { get; set; } = true;

    /// <summary>The device that the player used last.</summary>
    public ReactiveProperty<InputDevice> LastActive { get; } = new();

    /// <summary>Every action as an axis, from -1 to 1.</summary>
    public float this[TAction action] => Math.Clamp(axes[Index(action)], -1, 1);

    /// <summary>The axis including buttons that were taken, for the code that took them.</summary>
    public float WithTaken(TAction action)
    {
        var sum = this[action] + Taken(bindings.Keyboard, devices.Keyboard, action) + Taken(bindings.OnScreenButtons, devices.OnScreen.Buttons, action);
        for (var i = 0; i < devices.Gamepads.Count; i++)
            sum += Taken(bindings.Gamepad, devices.Gamepads[i].Buttons, action);

        return Math.Clamp(sum, -1, 1);
    }

    /// <summary>Takes the buttons that hold an action now, so that they do nothing else.</summary>
    public void Take(TAction action)
    {
        Take(bindings.Keyboard, devices.Keyboard, action);
        Take(bindings.OnScreenButtons, devices.OnScreen.Buttons, action);
        foreach (var gamepad in devices.Gamepads)
            Take(bindings.Gamepad, gamepad.Buttons, action);

        foreach (var control in bindings.Mouse)
        {
            if (control.Control < MouseControl.WheelUp && IsFor(control, action))
                devices.Pointer.Buttons.Take((MouseButton)control.Control);
        }
    }

    private static void Take<TControl>(ActionBindings<TAction>.Binding<TControl>[] controls, ButtonSet<TControl> buttons, TAction action)
        where TControl : unmanaged, Enum
    {
        foreach (var control in controls)
        {
            if (IsFor(control, action))
                buttons.Take(control.Control);
        }
    }

    private static float Taken<TControl>(ActionBindings<TAction>.Binding<TControl>[] controls, ButtonSet<TControl> buttons, TAction action)
        where TControl : unmanaged, Enum
    {
        var sum = 0f;
        foreach (var control in controls)
        {
            if (IsFor(control, action) && buttons.IsTaken(control.Control))
                sum += control.Scale;
        }

        return sum;
    }

    private static bool IsFor<TControl>(ActionBindings<TAction>.Binding<TControl> binding, TAction action)
        where TControl : unmanaged, Enum => Index(binding.Action) == Index(action);

    private static int Index(TAction action) => Unsafe.BitCast<TAction, int>(action);

    private void Read(float seconds)
    {
        Gather();
        for (var i = 0; i < isFed.Length; i++)
            Buttons.Set(Unsafe.BitCast<int, TAction>(i), isFed[i]);

        Buttons.Advance(seconds);
        LastActive.Value = FindActive();
    }

    /// <summary>Releases actions whose controls were taken since the start of the frame, for example by a menu.</summary>
    private void DropTaken()
    {
        Gather();
        for (var i = 0; i < isFed.Length; i++)
        {
            if (!isFed[i])
                Buttons.Take(Unsafe.BitCast<int, TAction>(i));
        }
    }

    private void Gather()
    {
        Array.Clear(axes);
        Array.Clear(isFed);
        foreach (var key in bindings.Keyboard)
            Feed(key, devices.Keyboard.IsHeld(key.Control) ? 1 : 0);

        foreach (var control in bindings.Mouse)
            Feed(control, ReadsMouse && IsHeld(control.Control) ? 1 : 0);

        foreach (var button in bindings.OnScreenButtons)
            Feed(button, devices.OnScreen.Buttons.IsHeld(button.Control) ? 1 : 0);

        foreach (var axis in bindings.OnScreenSticks)
            Feed(axis, devices.OnScreen[axis.Control]);

        for (var i = 0; i < devices.Gamepads.Count; i++)
        {
            if (devices.Gamepads[i].IsConnected)
                Read(devices.Gamepads[i]);
        }
    }

    private void Read(Gamepad gamepad)
    {
        foreach (var button in bindings.Gamepad)
            Feed(button, gamepad.Buttons.IsHeld(button.Control) ? 1 : 0);

        foreach (var axis in bindings.Sticks)
            Feed(axis, Deflection(gamepad, axis.Control));
    }

    private void Feed<TControl>(ActionBindings<TAction>.Binding<TControl> binding, float deflection)
        where TControl : unmanaged, Enum
    {
        if (deflection == 0)
            return;

        axes[Index(binding.Action)] += deflection * binding.Scale;
        isFed[Index(binding.Action)] = true;
    }

    private bool IsHeld(MouseControl control) => control switch
    {
        MouseControl.WheelUp => devices.Pointer.Wheel.Y > 0,
        MouseControl.WheelDown => devices.Pointer.Wheel.Y < 0,
        _ => devices.Pointer.Buttons.IsHeld((MouseButton)control),
    };

    /// <summary>The dead zone applies to both directions of a stick together, so that it can point anywhere.</summary>
    private static float Deflection(Gamepad gamepad, GamepadAxis axis)
    {
        var reach = axis switch
        {
            GamepadAxis.LeftX or GamepadAxis.LeftY => gamepad.LeftStick.Length(),
            GamepadAxis.RightX or GamepadAxis.RightY => gamepad.RightStick.Length(),
            _ => gamepad[axis],
        };
        return reach > StickRest ? gamepad[axis] : 0;
    }

    private InputDevice FindActive()
    {
        for (var i = 0; i < devices.Gamepads.Count; i++)
        {
            var gamepad = devices.Gamepads[i];
            if (gamepad.IsConnected && (gamepad.Buttons.IsAnyPressed || gamepad.LeftStick.Length() > StickRest || gamepad.RightStick.Length() > StickRest))
                return InputDevice.Gamepad;
        }

        var pointer = devices.Pointer;
        if (pointer.Buttons.IsAnyPressed || pointer.Motion != Vector2.Zero || pointer.Wheel != Vector2.Zero)
            return InputDevice.Mouse;

        return devices.Keyboard.IsAnyPressed ? InputDevice.Keyboard : LastActive.Value;
    }
}
