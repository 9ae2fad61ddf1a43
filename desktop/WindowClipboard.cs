using Borvane.Engine;
using Raylib_cs;

namespace Borvane.Desktop;

/// <summary>The system's clipboard, shared with all programs.</summary>
internal sealed class WindowClipboard : Clipboard
{
    public override string Text
    {
        get => Raylib.GetClipboardText_();
        set => Raylib.SetClipboardText(value);
    }
}
