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

/// <summary>The texts, the picture and the buttons of a popup.</summary>
public record GenericPopupOptions
{
    public string? Header { get; init; }

    /// <summary>A line between header and text. Null hides it.</summary>
    public string? Title { get; init; }

    public string? Desc { get; init; }

    /// <summary>Whether the texts are terms.</summary>
    public bool IsLocalized { get; init; }

    /// <summary>Null for "Back to lobby".</summary>
    public string? CancelButtonText { get; init; }

    /// <summary>Null for "OK".</summary>
    public string? OkButtonText { get; init; }

    /// <summary>At least one, as the player could not answer otherwise.</summary>
    public GenericPopupActions PopupActions { get; init; }

    public GenericPopupOkButtonType OkButtonType { get; init; }

    public ScreenPicture? ContentVisual { get; init; }
}
