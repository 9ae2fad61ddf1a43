using System.Runtime.InteropServices;

namespace Borvane.Desktop;

/// <summary>Keeps the screen on while the player watches a match without pressing anything.</summary>
internal sealed partial class ScreenWaker : IDisposable
{
    /// <summary>Seconds. No system turns its screen off after less than a minute.</summary>
    private const double Every = 30;

    private double next;
    private nint display;
    private int activity;

    public void Wake(double now)
    {
        if (now < next)
            return;

        next = now + Every;
        try
        {
            if (OperatingSystem.IsWindows())
                WakeWindows();
            else if (OperatingSystem.IsMacOS())
                WakeMac();
            else if (OperatingSystem.IsLinux())
                WakeX11();
        }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException)
        {
            next = double.PositiveInfinity;
        }
    }

    public void Dispose()
    {
        if (display != 0)
            XCloseDisplay(display);
    }

    private static void WakeWindows()
    {
        const uint displayRequired = 2;
        SetThreadExecutionState(displayRequired);
    }

    private void WakeMac()
    {
        const uint utf8 = 0x08000100;
        var name = CFStringCreateWithCString(0, "Borvane", utf8);
        IOPMAssertionDeclareUserActivity(name, 0, ref activity);
        CFRelease(name);
    }

    private void WakeX11()
    {
        if (display == 0)
            display = XOpenDisplay(0);

        // The X server may refuse further connections, and the library would crash without one.
        if (display == 0)
            return;

        XResetScreenSaver(display);
        XFlush(display);
    }

    [LibraryImport("kernel32.dll")]
    private static partial uint SetThreadExecutionState(uint flags);

    [LibraryImport("/System/Library/Frameworks/CoreFoundation.framework/CoreFoundation", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint CFStringCreateWithCString(nint allocator, string text, uint encoding);

    [LibraryImport("/System/Library/Frameworks/CoreFoundation.framework/CoreFoundation")]
    private static partial void CFRelease(nint thing);

    [LibraryImport("/System/Library/Frameworks/IOKit.framework/IOKit")]
    private static partial int IOPMAssertionDeclareUserActivity(nint name, int kind, ref int activity);

    [LibraryImport("libX11.so.6")]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport("libX11.so.6")]
    private static partial int XCloseDisplay(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XResetScreenSaver(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XFlush(nint display);
}
