using Borvane.Engine;

namespace Borvane.Desktop.Clicks;

/// <summary>
/// How often each mouse button went down, as the system counts it. The window tells only how a button is when a picture is done:
/// on a slow computer a whole click fits in between.
/// </summary>
internal abstract class ClickCounter : IDisposable
{
    /// <summary>Null where the system doesn't count.</summary>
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

    /// <summary>Adds what has been pressed since it was asked last.</summary>
    public abstract void AddTo(Span<int> presses);

    public virtual void Dispose()
    {
    }

    protected static void Count(Span<int> presses, MouseButton button, int times = 1) => presses[(int)button] += times;
}
