using Borvane.Engine;

namespace Borvane.Desktop.Clicks;

/// <summary>
/// Counts the presses of each mouse button with the help of the operating system. The window library only tells the state of a
/// button at the end of a frame: on a slow computer it misses a click that is shorter than a frame.
/// </summary>
internal abstract class ClickCounter : IDisposable
{
    /// <summary>Returns null where the system doesn't support it.</summary>
    public static ClickCounter? Find()
    {
        try
        {
            return OperatingSystem.IsWindows() ? new WindowsClicks()
                : OperatingSystem.IsMacOS() ? new MacClicks()
                : OperatingSystem.IsLinux() ? X11Clicks.Open()
                : null;
        }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException)
        {
            return null;
        }
    }

    /// <summary>Adds the presses since the last call.</summary>
    public abstract void AddTo(Span<int> presses);

    public virtual void Dispose()
    {
    }

    protected static void Count(Span<int> presses, MouseButton button, int times = 1) => presses[(int)button] += times;
}
