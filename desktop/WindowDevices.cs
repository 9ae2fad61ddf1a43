using Borvane.Desktop.Clicks;
using Borvane.Engine;
using Raylib_cs;

namespace Borvane.Desktop;

/// <summary>Passes the state of the input devices to the world, once a frame.</summary>
internal sealed class WindowDevices(InputDevices devices) : IDisposable
{
    private static readonly Key[] Keys = Enum.GetValues<Key>()[1..];
    private static readonly Raylib_cs.MouseButton[] MouseButtons =
        [Raylib_cs.MouseButton.Left, Raylib_cs.MouseButton.Right, Raylib_cs.MouseButton.Middle, Raylib_cs.MouseButton.Side, Raylib_cs.MouseButton.Extra];

    private readonly ClickCounter? clicks = ClickCounter.Find();
    private readonly int[] clicked = new int[MouseButtons.Length];

    /// <summary>
    /// Buttons whose press was reported by the window library before the system's counter, which will count it again.
    /// </summary>
    private readonly bool[] isAhead = new bool[MouseButtons.Length];

    private readonly int[] typed = new int[(int)Keys.Max() + 1];
    private bool isPointerShown = true;
    private bool isEnterTaken;

    /// <summary>Whether the player wants to toggle full screen.</summary>
    public bool AsksForFullscreen { get; private set; }

    /// <summary>To be called right before the window library polls its events.</summary>
    public void CountClicks() => clicks?.AddTo(clicked);

    public void Dispose() => clicks?.Dispose();

    public void Read(Vector2 pictureSize)
    {
        AsksForFullscreen = false;
        ShowPointer(devices.Pointer.IsShown);
        var hadFocus = devices.HasFocus;
        devices.HasFocus = Raylib.IsWindowFocused();
        if (!devices.HasFocus)
        {
            if (hadFocus)
                devices.ReleaseAll();

            Array.Clear(clicked);
            return;
        }

        ReadKeyboard();
        ReadMouse(pictureSize);
        ReadTouches(pictureSize);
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
        // A key that was pressed and released since the last frame is up again, but is still in this queue.
        Array.Clear(typed);
        for (var key = Raylib.GetKeyPressed(); key != 0; key = Raylib.GetKeyPressed())
            typed[key]++;

        TakeForWindow();
        foreach (var key in Keys)
            devices.Keyboard.Set(key, Raylib.IsKeyDown((KeyboardKey)key) && !(isEnterTaken && key == Key.Enter), typed[(int)key]);

        for (var letter = Raylib.GetCharPressed(); letter != 0; letter = Raylib.GetCharPressed())
        {
            foreach (var unit in char.ConvertFromUtf32(letter))
                devices.Type(unit);
        }
    }

    /// <summary>
    /// Handles the keys for full screen. Alt+Enter is hidden from the game until Enter is released, as it would activate the
    /// selected item of a menu.
    /// </summary>
    private void TakeForWindow()
    {
        var asks = typed[(int)Key.Enter] > 0 && Raylib.IsKeyDown(KeyboardKey.LeftAlt);
        AsksForFullscreen = asks || typed[(int)Key.F11] > 0;
        isEnterTaken = asks || isEnterTaken && Raylib.IsKeyDown(KeyboardKey.Enter);
        if (isEnterTaken)
            typed[(int)Key.Enter] = 0;
    }

    private void ReadMouse(Vector2 pictureSize)
    {
        devices.Pointer.MoveTo(InPicture(Raylib.GetMousePosition(), pictureSize));
        devices.Pointer.Turn(Raylib.GetMouseWheelMoveV());
        for (var i = 0; i < MouseButtons.Length; i++)
            ReadMouse(i);

        Array.Clear(clicked);
    }

    private void ReadMouse(int i)
    {
        var button = (Engine.MouseButton)i;
        var times = Math.Max(0, clicked[i] - (isAhead[i] ? 1 : 0));
        isAhead[i] = times == 0 && Raylib.IsMouseButtonPressed(MouseButtons[i]);

        // Ignores clicks on the border of the window.
        devices.Pointer.Buttons.Set(button, Raylib.IsMouseButtonDown(MouseButtons[i]), Raylib.IsCursorOnScreen() ? times : 0);
    }

    private void ReadTouches(Vector2 pictureSize)
    {
        Span<bool> isDown = stackalloc bool[devices.Touches.Count];
        for (var i = 0; i < Raylib.GetTouchPointCount(); i++)
        {
            var number = Raylib.GetTouchPointId(i);
            if ((uint)number >= isDown.Length)
                continue;

            isDown[number] = true;
            devices.Touches[number].MoveTo(InPicture(Raylib.GetTouchPosition(i), pictureSize));
        }

        for (var i = 0; i < isDown.Length; i++)
            devices.Touches[i].Buttons.Set(Engine.MouseButton.Left, isDown[i]);
    }

    /// <summary>
    /// Converts a position to pixels of the picture. Only macOS gives it in points, which may be several pixels wide.
    /// </summary>
    private static Vector2 InPicture(Vector2 place, Vector2 size)
    {
        if (OperatingSystem.IsMacOS())
            place *= size / new Vector2(Math.Max(1, Raylib.GetScreenWidth()), Math.Max(1, Raylib.GetScreenHeight()));

        return place with { Y = size.Y - place.Y };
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
                // The library's vertical axes point down, and its triggers rest at -1.
                Engine.GamepadAxis.LeftY or Engine.GamepadAxis.RightY => -value,
                Engine.GamepadAxis.LeftTrigger or Engine.GamepadAxis.RightTrigger => (value + 1) / 2,
                _ => value,
            };
        }
    }
}
