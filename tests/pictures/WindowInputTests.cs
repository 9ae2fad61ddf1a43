using System.Runtime.InteropServices;
using Borvane.Desktop;
using Borvane.Engine;
using Raylib_cs;
using MouseButton = Borvane.Engine.MouseButton;

namespace Borvane.Tests.Pictures;

/// <summary>Checks that real mouse and keyboard events reach the game.</summary>
[Collection("Window")]
public sealed partial class WindowInputTests(TestWindow screen)
{
    private const string XTestLibrary = "libXtst.so.6";
    private const uint EnterKey = 36;
    private const nuint ResourceManager = 23, Text = 31;

    [Theory]
    [InlineData(1, 3)]
    [InlineData(3, 1)]
    public void No_click_and_no_key_is_lost_between_two_frames(byte main, byte other) => screen.Run((window, world) =>
    {
        var display = OpenDisplay();
        var before = new byte[XGetPointerMapping(display, [], 0)];
        _ = XGetPointerMapping(display, before, before.Length);
        byte[] swapped = [main, 2, other, .. before[3..]];
        Assert.Equal(0, XSetPointerMapping(display, swapped, swapped.Length));
        Raylib.SetWindowFocused();
        var corner = Raylib.GetWindowPosition();
        XTestFakeMotionEvent(display, -1, (int)corner.X + 200, (int)corner.Y + 200, 0);
        XSync(display, 0);
        window.Step(0.02);
        window.Step(0.02);

        var (left, right, enter) = (0, 0, 0);
        foreach (var presses in (int[])[1, 0, 2, 0, 0, 0])
        {
            for (var i = 0; i < presses; i++)
            {
                XTestFakeButtonEvent(display, main, 1, 0);
                XTestFakeButtonEvent(display, main, 0, 0);
            }

            // Also a slow click, which is held for several frames.
            if (presses == 1)
            {
                XTestFakeButtonEvent(display, other, 1, 0);
                XTestFakeKeyEvent(display, EnterKey, 1, 0);
                XTestFakeKeyEvent(display, EnterKey, 0, 0);
            }

            Step();
        }

        XTestFakeButtonEvent(display, other, 0, 0);
        Step();
        _ = XSetPointerMapping(display, before, before.Length);
        Assert.Equal((3, 1, 1), (left, right, enter));

        void Step()
        {
            // Waits until the X server has processed the events.
            XSync(display, 0);
            window.Step(0.02);
            left += world.Input.Pointer.Buttons.IsPressed(MouseButton.Left) ? 1 : 0;
            right += world.Input.Pointer.Buttons.IsPressed(MouseButton.Right) ? 1 : 0;
            enter += world.Input.Keyboard.IsPressed(Key.Enter) ? 1 : 0;
        }
    });

    [Fact]
    public void The_pointer_position_is_right_on_a_scaled_desktop() => screen.Run((_, _) =>
    {
        var display = OpenDisplay();
        var before = Marshal.PtrToStringAnsi(XResourceManagerString(display)) ?? "";
        SetResources($"{before}\nXft.dpi:\t144\n");
        using var world = new World(new WorldOptions { HasGraphics = true });
        try
        {
            screen.Lend(
                world,
                window =>
                {
                    Check(window, 900);
                    window.IsFullscreen = true;
                    Check(window, Raylib.GetMonitorWidth(Raylib.GetCurrentMonitor()));
                    window.IsFullscreen = false;
                    Check(window, 900);
                    Raylib.SetWindowSize(700, 500);
                    Check(window, 700);
                },
                width: 600);
        }
        finally
        {
            SetResources(before);
        }

        void Check(GameWindow window, int width)
        {
            var size = Vector2.Zero;
            for (var wait = 0; wait < 100 && size.X != width; wait++)
            {
                Thread.Sleep(10);
                window.Step(0.02);
                size = world.View.ScreenSize;
            }

            Raylib.SetWindowFocused();
            var corner = Raylib.GetWindowPosition();
            XTestFakeMotionEvent(display, -1, (int)corner.X + 300, (int)corner.Y + 200, 0);
            XSync(display, 0);
            window.Step(0.02);
            window.Step(0.02);
            Assert.Equal((width, new Vector2(300, size.Y - 200)), ((int)size.X, world.Input.Pointer.Position));

            var path = TestWindow.PathOf("scaled-desktop");
            window.Screenshot(path);
            var image = Raylib.LoadImage(path);
            Assert.Equal(size, new(image.Width, image.Height));
            Raylib.UnloadImage(image);
        }

        void SetResources(string resources) =>
            _ = XChangeProperty(display, XDefaultRootWindow(display), ResourceManager, Text, 8, 0, resources, resources.Length) + XSync(display, 0);
    });

    private static nint OpenDisplay()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad(XTestLibrary, out _))
            Assert.Skip("The test can't press mouse buttons here. On Debian or Ubuntu: sudo apt install libxtst6");

        return XOpenDisplay(0);
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport("libX11.so.6")]
    private static partial nuint XDefaultRootWindow(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial nint XResourceManagerString(nint display);

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int XChangeProperty(nint display, nuint window, nuint name, nuint type, int bits, int mode, string text, int length);

    [LibraryImport("libX11.so.6")]
    private static partial int XGetPointerMapping(nint display, [Out] byte[] buttons, int count);

    [LibraryImport("libX11.so.6")]
    private static partial int XSetPointerMapping(nint display, byte[] buttons, int count);

    [LibraryImport("libX11.so.6")]
    private static partial int XSync(nint display, int discard);

    [LibraryImport(XTestLibrary)]
    private static partial int XTestFakeMotionEvent(nint display, int screen, int x, int y, nuint delay);

    [LibraryImport(XTestLibrary)]
    private static partial int XTestFakeButtonEvent(nint display, uint button, int isPress, nuint delay);

    [LibraryImport(XTestLibrary)]
    private static partial int XTestFakeKeyEvent(nint display, uint key, int isPress, nuint delay);
}
