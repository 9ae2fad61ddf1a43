using Borvane.Client.Ui.Look;

namespace Borvane.Client.Ui;

/// <summary>Builds the generic popup, and the parts that similar popups share with it.</summary>
public static class GenericPopup
{
    private const float ButtonWidth = 246;

    /// <summary>Adds it to a screen.</summary>
    /// <param name="canvas">The canvas's colour. Without one, it takes that of the screen below.</param>
    public static GenericPopupViewModelProvider AddTo(Widget screen, Color? canvas = null)
    {
        var place = screen.AddLayer("generic popup");
        var box = Box.Open(place, Awning.Errors, canClose: true);
        var header = AddLine(box, TextStyle.BoxTitle);
        var title = AddLine(box, TextStyle.Head);
        var picture = box.Content.Add(new Picture { Width = 150, Height = 150 });
        var text = AddLine(box, TextStyle.Text with { Size = 20 });
        var buttons = AddButtonRow(box);
        var cancel = AddButton(buttons, "cancel", Paint.Slate);
        var ok = AddButton(buttons, "ok", Paint.Honey);
        var open = AddButton(buttons, "open", Paint.Honey, Icons.OpenInNew);
        var view = box.Object.Add(new GenericPopupView
        {
            CanvasGroup = box.Object.Add(new WidgetGroup()),
            Canvas = box.Canvas,
            CanvasColor = canvas,
            HeaderText = header,
            TitleText = title,
            DescText = text,
            ContentImage = picture,
            OkButtonUis = new Dictionary<GenericPopupOkButtonType, ButtonUi>
            {
                [GenericPopupOkButtonType.Default] = ok,
                [GenericPopupOkButtonType.ImportExport] = open,
            },
            CancelButton = cancel,
            CloseButton = box.Close!.Object.Add(new ButtonUi { Button = box.Close }),
            RestoreToDefaultSelectable = true,
            AutoRecoverSelection = true,
        });
        return place.Object.Add(new GenericPopupViewModelProvider { PopUpRoute = box.AddRoute(place, view) });
    }

    /// <summary>Adds a centred text to a box.</summary>
    public static Label AddLine(Box box, TextStyle style, string? term = null)
    {
        var line = box.Content.AddParagraph(style, term);
        line.Align = TextAlign.Center;
        return line;
    }

    /// <summary>Adds a row for the answers. The safe one belongs at the left.</summary>
    public static Row AddButtonRow(Box box) => box.Content.Add(new Row { Gap = 60, Padding = new(0, 0, 16, 0) });

    /// <summary>Adds a button for an answer.</summary>
    /// <param name="name">The button's name in the analytics, which doesn't depend on its text.</param>
    public static ButtonUi AddButton(Widget buttons, string name, Paint paint, string? icon = null)
    {
        var button = buttons.AddButton(paint, icon: icon, size: ButtonSize.Large, name: name);
        button.Width = Length.Content with { AtLeast = ButtonWidth };
        var labels = new List<Label>();
        button.Object.CollectInChildren(labels);
        return button.Object.Add(new ButtonUi { Button = button, Text = labels[^1] });
    }
}
