namespace Borvane.Engine;

public enum TextAlign
{
    Left,
    Center,
    Right,
}

/// <summary>The font of a text.</summary>
public enum TextFace
{
    /// <summary><see cref="Display"/> from the size of a headline on, otherwise <see cref="Text"/>.</summary>
    BySize,

    /// <summary>The heavy font for titles, buttons and numbers.</summary>
    Display,

    /// <summary>The font for longer texts.</summary>
    Text,
}

public enum ScreenItemKind
{
    Box,
    Text,
    Picture,

    /// <summary>A part of a ring, or of a disc.</summary>
    Arc,

    /// <summary>Shows the items after it only within this rectangle.</summary>
    Clip,
}

/// <summary>
/// An item on the screen, in pixels of <see cref="ScreenText.Size"/> from the lower left corner. Its place is its middle. For a
/// text, the place is the point on the baseline from which it is aligned, and the size is the height of the letters.
/// </summary>
public readonly record struct ScreenItem(ScreenItemKind Kind, Vector2 Place, Vector2 Size)
{
    /// <summary>For a picture, the colour that it is tinted with.</summary>
    public Color Color { get; init; }

    /// <summary>The colour at a box's lower edge.</summary>
    public Color LowColor { get; init; }

    /// <summary>The radius of the corners. It is limited to half the size, so a large one makes a disc.</summary>
    public float Corner { get; init; }

    /// <summary>The colour of the outline. Only for boxes: that of letters is always dark.</summary>
    public Color Rim { get; init; }

    public float RimWidth { get; init; }

    /// <summary>The number of pixels over which a box fades out at its edges, for shadows and glows.</summary>
    public float Soft { get; init; }

    /// <summary>Degrees, counterclockwise.</summary>
    public float Turn { get; init; }

    public string? Text { get; init; }

    public TextAlign Align { get; init; }

    public TextFace Face { get; init; }

    public ScreenPicture? Picture { get; init; }

    /// <summary>0 shows a picture in colour, 1 in grey.</summary>
    public float Grey { get; init; }

    /// <summary>
    /// For an arc: where it starts, in degrees clockwise from the top, and how many degrees it covers from there.
    /// </summary>
    public float From { get; init; }

    /// <inheritdoc cref="From"/>
    public float Sweep { get; init; }

    /// <summary>For an arc: how far it reaches inwards.</summary>
    public float Thickness { get; init; }
}
