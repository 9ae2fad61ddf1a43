namespace Borvane.Client.Ui.Look;

/// <summary>The size, font and colours of a kind of text, the same on all screens.</summary>
public sealed record TextStyle(float Size, TextFace Face, Color Color, float RimWidth = 0)
{
    /// <summary>The largest text of a screen.</summary>
    public static readonly TextStyle Huge = Titles(60);

    public static readonly TextStyle Title = Titles(40);
    public static readonly TextStyle BoxTitle = Titles(36);
    public static readonly TextStyle Head = Titles(28);
    public static readonly TextStyle Caption = Titles(24);
    public static readonly TextStyle Row = Titles(21);

    /// <summary>A number on or beside a thing.</summary>
    public static readonly TextStyle Small = Titles(18) with { RimWidth = 2 };

    public static readonly TextStyle Text = new(17, TextFace.Text, Color.White);
    public static readonly TextStyle Note = new(15, TextFace.Text, Palette.Soft);

    /// <summary>This style on paper: in ink, without a rim.</summary>
    public TextStyle OnPaper => this with { Color = Palette.Ink, RimWidth = 0 };

    private static TextStyle Titles(float size) => new(size, TextFace.Display, Color.White, size <= 28 ? 2.5f : size / 14);
}

/// <summary>Adds texts and icons.</summary>
public static class TextParts
{
    /// <summary>Adds a text: that of a term, or one that is given.</summary>
    public static Label AddLabel(this Widget into, TextStyle style, string? term = null, string text = "") => into.Add(new Label
    {
        Text = text,
        Term = term,
        Size = style.Size,
        Face = style.Face,
        Color = style.Color,
        RimWidth = style.RimWidth,
        OffColor = style.RimWidth > 0 ? Palette.OffLetters : null,
    });

    /// <summary>Adds a text that fills the width and wraps.</summary>
    public static Label AddParagraph(this Widget into, TextStyle style, string? term = null, string text = "")
    {
        var label = into.AddLabel(style, term, text);
        label.Fit = TextFit.Wrap;
        label.Width = Length.Fill;
        return label;
    }

    /// <summary>Adds one of <see cref="Icons"/>.</summary>
    public static Label AddIcon(this Widget into, string icon, float size, Color? color = null)
    {
        var label = into.AddLabel(TextStyle.Caption with { Size = size, Color = color ?? Color.White, RimWidth = MathF.Max(2, size / 12) }, text: icon);
        label.Width = size;
        label.Align = TextAlign.Center;
        return label;
    }
}
