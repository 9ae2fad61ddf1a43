using System.Runtime.InteropServices;
using Borvane.Engine;

namespace Borvane.Desktop.Clicks;

/// <summary>
/// Listens to the X server on a second connection, as the window library keeps the window's events for itself. All presses of the
/// mouse arrive there, whichever window they were meant for.
/// </summary>
internal sealed unsafe partial class X11Clicks : ClickCounter
{
    private const string X11 = "libX11.so.6";
    private const string Input = "libXi.so.6";
    private const int AllMasterDevices = 1;
    private const int RawButtonPress = 15;
    private const int GenericEvent = 35;

    private readonly nint display;
    private readonly int extension;

    private X11Clicks(nint display, int extension)
    {
        this.display = display;
        this.extension = extension;
    }

    public static X11Clicks? Open()
    {
        var display = XOpenDisplay(0);
        if (display == 0)
            return null;

        var (major, minor) = (2, 1);
        if (XQueryExtension(display, "XInputExtension", out var extension, out _, out _) == 0 || XIQueryVersion(display, ref major, ref minor) != 0)
        {
            XCloseDisplay(display);
            return null;
        }

        var bits = 1 << RawButtonPress;
        var mask = new EventMask { Device = AllMasterDevices, Length = sizeof(int), Bits = &bits };
        XISelectEvents(display, XDefaultRootWindow(display), &mask, 1);
        XFlush(display);
        return new X11Clicks(display, extension);
    }

    public override void AddTo(Span<int> presses)
    {
        while (XPending(display) > 0)
        {
            XNextEvent(display, out var next);
            if (next.Type != GenericEvent || next.Extension != extension || XGetEventData(display, ref next) == 0)
                continue;

            if (Find(Map((nuint)next.Press->Mouse, next.Press->Button)) is { } button)
                Count(presses, button);

            XFreeEventData(display, ref next);
        }
    }

    public override void Dispose() => XCloseDisplay(display);

    /// <summary>
    /// Converts the physical number of a button, which these events have, to the one that the window library uses. The player can
    /// reorder the buttons of one mouse and those of all, for example to use the left hand.
    /// </summary>
    private int Map(nuint mouse, int button)
    {
        // Buttons that are switched off have the number 0. Its entry stays 0, so that the second mapping keeps them off.
        var numbers = stackalloc byte[byte.MaxValue + 1];

        // The mouse may have been unplugged since. Without a handler, that error would end the program.
        var handler = XSetErrorHandler(&Ignore);
        if (button <= XGetDeviceButtonMapping(display, mouse, numbers + 1, byte.MaxValue))
            button = numbers[button];

        XSetErrorHandler(handler);
        return button <= XGetPointerMapping(display, numbers + 1, byte.MaxValue) ? numbers[button] : button;
    }

    [UnmanagedCallersOnly]
    private static int Ignore(nint display, nint error) => 0;

    /// <summary>The numbers 4 to 7 belong to the wheel.</summary>
    private static MouseButton? Find(int number) => number switch
    {
        1 => MouseButton.Left,
        2 => MouseButton.Middle,
        3 => MouseButton.Right,
        8 => MouseButton.Back,
        9 => MouseButton.Forward,
        _ => null,
    };

    [LibraryImport(X11)]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport(X11)]
    private static partial int XCloseDisplay(nint display);

    [LibraryImport(X11)]
    private static partial nint XDefaultRootWindow(nint display);

    [LibraryImport(X11, StringMarshalling = StringMarshalling.Utf8)]
    private static partial int XQueryExtension(nint display, string name, out int extension, out int firstEvent, out int firstError);

    [LibraryImport(X11)]
    private static partial int XFlush(nint display);

    [LibraryImport(X11)]
    private static partial int XPending(nint display);

    [LibraryImport(X11)]
    private static partial int XNextEvent(nint display, out Event next);

    [LibraryImport(X11)]
    private static partial delegate* unmanaged<nint, nint, int> XSetErrorHandler(delegate* unmanaged<nint, nint, int> handler);

    [LibraryImport(X11)]
    private static partial int XGetPointerMapping(nint display, byte* numbers, int count);

    [LibraryImport(X11)]
    private static partial int XGetEventData(nint display, ref Event next);

    [LibraryImport(X11)]
    private static partial void XFreeEventData(nint display, ref Event next);

    /// <param name="device">A pointer to the mouse's id: the library only reads the first field of a device, which is the id.</param>
    [LibraryImport(Input)]
    private static partial int XGetDeviceButtonMapping(nint display, in nuint device, byte* numbers, uint count);

    [LibraryImport(Input)]
    private static partial int XIQueryVersion(nint display, ref int major, ref int minor);

    [LibraryImport(Input)]
    private static partial int XISelectEvents(nint display, nint window, EventMask* masks, int count);

    private struct EventMask
    {
        public int Device;
        public int Length;
        public int* Bits;
    }

    /// <summary>As large as the largest event of X11.</summary>
    [StructLayout(LayoutKind.Explicit, Size = 192)]
    private struct Event
    {
        [FieldOffset(0)]
        public int Type;

        [FieldOffset(32)]
        public int Extension;

        [FieldOffset(48)]
        public RawPress* Press;
    }

    [StructLayout(LayoutKind.Explicit)]
    private struct RawPress
    {
        [FieldOffset(52)]
        public int Mouse;

        [FieldOffset(56)]
        public int Button;
    }
}
