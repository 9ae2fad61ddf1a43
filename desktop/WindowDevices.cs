using Borvane.Engine;
using Raylib_cs;

namespace Borvane.Desktop;

/// <summary>Hands the state of the real devices to the world, once a frame.</summary>
internal sealed class WindowDevices(InputDevices devices)
{
    private static readonly Key[] Keys = Enum.GetValues<Key>()[1..];
    private static readonly Raylib_cs.MouseButton[] MouseButtons =
        [Raylib_cs.MouseButton.Left, Raylib_cs.MouseButton.Right, Raylib_cs.MouseButton.Middle, Raylib_cs.MouseButton.Side, Raylib_cs.MouseButton.Extra];

    private bool isPointerShown = true;

    public void Read(Vector2 pictureSize)
    {
        ShowPointer(devices.Pointer.IsShown);
        var hadFocus = devices.HasFocus;
        devices.HasFocus = Raylib.IsWindowFocused();
        if (!devices.HasFocus)
        {
            if (hadFocus)
                devices.ReleaseAll();

            return;
        }

        ReadKeyboard();
        ReadMouse(pictureSize);
        for (var i = 0; i < devices.Gamepads.Count; i++)
            ReadGamepad(devices.Gamepads[i], i);
    }

    private void ShowPointer(bool show)
    {
        if (show == isPointerShown)
            return;

        isPointerShown = show;
        if (show)
            Raylib.ShowCursor();
        else
            Raylib.HideCursor();
    }

    private void ReadKeyboard()
    {
        foreach (var key in Keys)
            devices.Keyboard.Set(key, Raylib.IsKeyDown((KeyboardKey)key));

        // A key that was pressed and let go since the last frame is up again, but stands in this queue.
        for (var key = Raylib.GetKeyPressed(); key != 0; key = Raylib.GetKeyPressed())
            Tap((Key)key);

        for (var letter = Raylib.GetCharPressed(); letter != 0; letter = Raylib.GetCharPressed())
        {
            foreach (var unit in char.ConvertFromUtf32(letter))
                devices.Type(unit);
        }
    }

    private void Tap(Key key)
    {
        var isDown = (bool)Raylib.IsKeyDown((KeyboardKey)key);
        devices.Keyboard.Press(key);
        devices.Keyboard.Set(key, isDown);
    }

    private void ReadMouse(Vector2 pictureSize)
    {
        var scale = pictureSize / new Vector2(Math.Max(1, Raylib.GetScreenWidth()), Math.Max(1, Raylib.GetScreenHeight()));
        var place = Raylib.GetMousePosition() * scale;
        devices.Pointer.MoveTo(place with { Y = pictureSize.Y - place.Y });
        devices.Pointer.Turn(Raylib.GetMouseWheelMoveV());
        for (var i = 0; i < MouseButtons.Length; i++)
            devices.Pointer.Buttons.Set((Engine.MouseButton)i, Raylib.IsMouseButtonDown(MouseButtons[i]));
    }

    private static void ReadGamepad(Gamepad gamepad, int number)
    {
        var isConnected = (bool)Raylib.IsGamepadAvailable(number);
        if (isConnected != gamepad.IsConnected)
        {
            gamepad.IsConnected = isConnected;
            gamepad.Name = isConnected ? Raylib.GetGamepadName_(number) : "";
            gamepad.ReleaseAll();
        }

        if (!isConnected)
            return;

        for (var button = Engine.GamepadButton.Up; button <= Engine.GamepadButton.RightStick; button++)
            gamepad.Buttons.Set(button, Raylib.IsGamepadButtonDown(number, (Raylib_cs.GamepadButton)(button + 1)));

        for (var axis = Engine.GamepadAxis.LeftX; axis <= Engine.GamepadAxis.RightTrigger; axis++)
        {
            var value = Raylib.GetGamepadAxisMovement(number, (Raylib_cs.GamepadAxis)axis);
            gamepad[axis] = axis switch
            {
                // The library counts stick movement downwards and lets triggers rest at -1.
                Engine.GamepadAxis.LeftY or Engine.GamepadAxis.RightY => -value,
                Engine.GamepadAxis.LeftTrigger or Engine.GamepadAxis.RightTrigger => (value + 1) / 2,
                _ => value,
            };
        }
    }
}
