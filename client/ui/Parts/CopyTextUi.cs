using Borvane.Client.Ui.Look;

namespace Borvane.Client.Ui;

/// <summary>A button that copies something, and shows a tooltip about it until another control is selected.</summary>
public sealed class CopyTextUi : Component
{
    public required Button CopyButton { get; init; }

    public Widget? CopyTooltip { get; init; }

    /// <summary>Called on a click, to do the copying.</summary>
    public event Action? OnClickCallback;

    /// <summary>Adds the button, with a tooltip beside it that says "Copied!".</summary>
    /// <param name="side">The side of the button with room for the tooltip: <see cref="At.Left"/> or <see cref="At.Right"/>.</param>
    public static CopyTextUi AddTo(Widget into, Vector2 side, ButtonSize? size = null)
    {
        var button = into.AddIconButton(Icons.ContentCopy, size: size);
        var gap = (side - At.Middle) * 16;
        var tooltip = button.Add(new Stack { Width = 132, Height = 40, Anchor = side, Pivot = Vector2.One - side, Offset = gap, Skin = Plate.Glass }, "tooltip");
        tooltip.AddLabel(TextStyle.Small, ScriptTerms.ui_tooltip_copied);
        return button.Object.Add(new CopyTextUi { CopyButton = button, CopyTooltip = tooltip });
    }

    protected override void Created()
    {
        ShowTooltip(false);
        CopyButton.GotDeselected.Listen(this, _ => ShowTooltip(false));
        CopyButton.Clicked.Listen(this, _ =>
        {
            ShowTooltip(true);
            OnClickCallback?.Invoke();
        });
    }

    private void ShowTooltip(bool isShown) => CopyTooltip?.Object.IsActive = isShown;
}
