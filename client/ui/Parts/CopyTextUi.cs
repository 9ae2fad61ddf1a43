namespace Borvane.Client.Ui;

/// <summary>A button that copies something, and says so until another thing is selected.</summary>
public sealed class CopyTextUi : Component
{
    public required Button CopyButton { get; init; }

    public Widget? CopyTooltip { get; init; }

    /// <summary>Does the copying.</summary>
    public event Action? OnClickCallback;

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
