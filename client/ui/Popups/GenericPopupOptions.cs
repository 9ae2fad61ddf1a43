namespace Borvane.Client.Ui;

/// <summary>The buttons that a popup shows.</summary>
[Flags]
public enum GenericPopupActions
{
    /// <summary>Answers no.</summary>
    Close = 1,

    /// <summary>Answers yes.</summary>
    Ok = 2,

    /// <summary>Answers no.</summary>
    Cancel = 4,
}

/// <summary>The forms that a popup's ok button can have.</summary>
public enum GenericPopupOkButtonType
{
    Default = 0,
    ImportExport = 1,
}

/// <summary>What a popup says and asks.</summary>
public record GenericPopupOptions
{
    public string? Header { get; init; }

    /// <summary>A line between header and text; none hides it.</summary>
    public string? Title { get; init; }

    public string? Desc { get; init; }

    /// <summary>Whether the texts are terms.</summary>
    public bool IsLocalized { get; init; }

    /// <summary>None says that it leads back to the lobby.</summary>
    public string? CancelButtonText { get; init; }

    /// <summary>None says OK.</summary>
    public string? OkButtonText { get; init; }

    /// <summary>At least one, or nobody can answer.</summary>
    public GenericPopupActions PopupActions { get; init; }

    public GenericPopupOkButtonType OkButtonType { get; init; }

    public ScreenPicture? ContentVisual { get; init; }
}
