namespace Borvane.Client.Ui;

/// <summary>The parts of a button, for code that fills them. A component of the button's object.</summary>
public sealed class ButtonUi : Component
{
    public required Button Button { get; init; }

    public Label? Text { get; init; }

    public Picture? Icon { get; init; }

    public Widget? Background { get; init; }
}
