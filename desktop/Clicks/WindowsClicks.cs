using System.Runtime.InteropServices;
using Borvane.Engine;

namespace Borvane.Desktop.Clicks;

/// <summary>
/// Counts at most one press between two calls: Windows remembers whether a button was pressed since the last query, not how
/// often.
/// </summary>
internal sealed partial class WindowsClicks : ClickCounter
{
    private const int ButtonsAreSwapped = 23;

    /// <summary>The virtual key codes of the buttons, in the order of <see cref="MouseButton"/>.</summary>
    private static readonly int[] Numbers = [1, 2, 4, 5, 6];

    public override void AddTo(Span<int> presses)
    {
        var isSwapped = GetSystemMetrics(ButtonsAreSwapped) != 0;
        for (var button = MouseButton.Left; button <= MouseButton.Forward; button++)
        {
            // Windows reports the physical buttons, and ignores that the player has swapped them.
            var place = isSwapped && button <= MouseButton.Right ? 1 - (int)button : (int)button;
            if ((GetAsyncKeyState(Numbers[place]) & 1) != 0)
                Count(presses, button);
        }
    }

    [LibraryImport("user32.dll")]
    private static partial short GetAsyncKeyState(int number);

    [LibraryImport("user32.dll")]
    private static partial int GetSystemMetrics(int index);
}
