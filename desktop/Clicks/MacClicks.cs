using System.Runtime.InteropServices;
using Borvane.Engine;

namespace Borvane.Desktop.Clicks;

/// <summary>Uses the counters of macOS, which exist for the left and the right button.</summary>
internal sealed partial class MacClicks : ClickCounter
{
    private static readonly (MouseButton Button, uint Event)[] Counted = [(MouseButton.Left, 1), (MouseButton.Right, 3)];

    private readonly uint[] last = [.. Counted.Select(counted => Ask(0, counted.Event))];

    public override void AddTo(Span<int> presses)
    {
        for (var i = 0; i < last.Length; i++)
        {
            var count = Ask(0, Counted[i].Event);
            Count(presses, Counted[i].Button, (int)(count - last[i]));
            last[i] = count;
        }
    }

    [LibraryImport("/System/Library/Frameworks/ApplicationServices.framework/ApplicationServices", EntryPoint = "CGEventSourceCounterForEventType")]
    private static partial uint Ask(int source, uint kind);
}
