namespace Borvane.Engine;

public enum TextAlign
{
    Left,
    Center,
    Right,
}

public enum ScreenItemKind
{
    Box,
    Text,
    Picture,

    /// <summary>What follows is seen within this rectangle only.</summary>
    Clip,
}

/// <summary>
/// Something over the picture, in pixels of <see cref="ScreenText.Size"/> from the lower left corner. The place is the middle,
/// but of a text the point on its line from which it is aligned, and its size is the letters' height.
/// </summary>
public readonly record struct ScreenItem(ScreenItemKind Kind, Vector2 Place, Vector2 Size)
{
    /// <summary>Of a picture, what it is tinted with.</summary>
    public Color Color { get; init; }

    /// <summary>The colour at a box's lower edge.</summary>
    public Color LowColor { get; init; }

    /// <summary>As round as it is high makes a disc.</summary>
    public float Corner { get; init; }

    public Color Rim { get; init; }

    public float RimWidth { get; init; }

    /// <summary>Degrees against the clock.</summary>
    public float Turn { get; init; }

    public string? Text { get; init; }

    public TextAlign Align { get; init; }

    public Texture? Picture { get; init; }
}
