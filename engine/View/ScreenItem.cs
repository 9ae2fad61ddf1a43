namespace Borvane.Engine;

public enum TextAlign
{
    Left,
    Center,
    Right,
}

/// <summary>Which letters a text is set in.</summary>
public enum TextFace
{
    /// <summary>Heavy ones from the size of a headline on, else those for reading.</summary>
    BySize,

    /// <summary>Titles, buttons, numbers.</summary>
    Display,

    /// <summary>Whatever is read.</summary>
    Text,
}

public enum ScreenItemKind
{
    Box,
    Text,
    Picture,

    /// <summary>A part of a ring, or of a disc.</summary>
    Arc,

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

    /// <summary>Of a box only; that of letters is dark.</summary>
    public Color Rim { get; init; }

    public float RimWidth { get; init; }

    /// <summary>Pixels over which a box fades away at its edges: a shadow, a glow.</summary>
    public float Soft { get; init; }

    /// <summary>Degrees against the clock.</summary>
    public float Turn { get; init; }

    public string? Text { get; init; }

    public TextAlign Align { get; init; }

    public TextFace Face { get; init; }

    public ScreenPicture? Picture { get; init; }

    /// <summary>0 shows a picture in colour, 1 in grey.</summary>
    public float Grey { get; init; }

    /// <summary>Of an arc: degrees from the top, with the clock, and how far it goes from there.</summary>
    public float From { get; init; }

    /// <inheritdoc cref="From"/>
    public float Sweep { get; init; }

    /// <summary>Of an arc: how far it reaches inwards.</summary>
    public float Thickness { get; init; }
}
