using System.Runtime.InteropServices;

namespace Borvane.Desktop;

/// <summary>Checks whether a window can be opened, before the window library tries: it would crash without a screen.</summary>
internal static partial class DisplayCheck
{
    private const string X11 = "libX11.so.6";

    public static void Run()
    {
        if (!OperatingSystem.IsLinux())
            return;

        if (!CanLoad("libGL.so.1") && !CanLoad("libGLX.so.0"))
            throw new WindowException("OpenGL is missing, so there is no window. On Debian or Ubuntu: sudo apt install libgl1");

        if (!CanLoad(X11))
            throw new WindowException("The X11 library is missing, so there is no window. On Debian or Ubuntu: sudo apt install libx11-6");

        // Not closed: a virtual screen resets when its last client disconnects, which would break the window that is opened next.
        if (XOpenDisplay(0) == 0)
        {
            var name = Environment.GetEnvironmentVariable("DISPLAY");
            throw new WindowException(name is null or ""
                ? "There is no screen to open a window on: DISPLAY is not set. Start the game on a desktop, or with xvfb-run."
                : $"The screen '{name}' that DISPLAY names can't be reached. Start the game on a desktop, or with xvfb-run.");
        }
    }

    private static bool CanLoad(string library)
    {
        if (!NativeLibrary.TryLoad(library, out var handle))
            return false;

        NativeLibrary.Free(handle);
        return true;
    }

    [LibraryImport(X11)]
    private static partial nint XOpenDisplay(nint name);
}
