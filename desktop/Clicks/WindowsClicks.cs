using System.Runtime.InteropServices;
using Borvane.Engine;

namespace Borvane.Desktop.Clicks;

/// <summary>Windows remembers whether a button went down since it was asked last, not how often.</summary>
internal sealed partial class WindowsClicks : ClickCounter
{
    private const int ButtonsAreSwapped = 23;

    /// <summary>Its own numbers for the buttons, in our order.</summary>
    private static readonly int[] Numbers = [1, 2, 4, 5, 6];

    public override void AddTo(Span<int> presses)
    {
        var isSwapped = GetSystemMetrics(ButtonsAreSwapped) != 0;
        for (var button = MouseButton.Left; button <= MouseButton.Forward; button++)
        {
            // It tells of the buttons as they are built in, not as the player has set them.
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
