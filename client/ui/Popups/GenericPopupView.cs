using Borvane.Client.Ui.Look;

namespace Borvane.Client.Ui;

/// <summary>Shows the generic popup.</summary>
public sealed class GenericPopupView : PopupView<GenericPopupViewModel>
{
    private GenericPopupOkButtonType okButtonType;

    /// <summary>Takes the colour of the screen below, or that of errors if there is none.</summary>
    public required Awning Canvas { get; init; }

    /// <summary>A fixed colour for the canvas, whichever screen is below.</summary>
    public Color? CanvasColor { get; init; }

    /// <summary>All forms of the ok button, of which one is visible.</summary>
    public required IReadOnlyDictionary<GenericPopupOkButtonType, ButtonUi> OkButtonUis { get; init; }

    public override ButtonUi OkButton => OkButtonUis[okButtonType];

    protected override void Created()
    {
        base.Created();
        AnswerByButtons();
    }

    protected override void Show(GenericPopupOptions options, Navigator navigator)
    {
        var below = (navigator.RouteBelow as Route)?.View.Object;
        Canvas.Color = CanvasColor ?? (below is null ? Awning.Errors : below.GetInChildren<Awning>()?.Color ?? Awning.Settings);
        foreach (var button in OkButtonUis.Values)
            button.Object.IsActive = false;

        okButtonType = options.OkButtonType;
        base.Show(options, navigator);
    }
}
