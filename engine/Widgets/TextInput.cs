namespace Borvane.Engine;

/// <summary>A line that the player writes.</summary>
public sealed class TextInput : Control
{
    private readonly ReactiveProperty<string> text = new("");

    /// <summary>At once, then whenever it changes.</summary>
    public IReadOnlyReactiveProperty<string> Values => text;

    public string Text
    {
        get => text.Value;
        set => text.Value = value;
    }
}
