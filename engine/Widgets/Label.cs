namespace Borvane.Engine;

/// <summary>
/// A text, given literally or as a term to translate. See <see cref="MarkedText"/> for colours and pictures in it.
/// </summary>
public sealed class Label : Widget
{
    private readonly List<(string Name, string Value, bool IsTerm)> parts = [];
    private TextLayout? whole;
    private TextLayout? broken;
    private TextLayout? squeezed;
    private string literal = "";
    private string filled = "";
    private string? unfilled;
    private bool isPlain;

    /// <summary>The text that it shows. Setting it removes the term.</summary>
    public string Text
    {
        get => Term is null ? literal : Fill(World.Translations[Term]);
        set
        {
            literal = value;
            Term = null;
            isPlain = false;
        }
    }

    /// <summary>The term whose translation it shows.</summary>
    public string? Term { get; set; }

    public Color Color { get; set; } = Color.White;

    /// <summary>Its colour while the control that contains it is disabled; null for no change.</summary>
    public Color? OffColor { get; set; }

    /// <summary>The height of the letters.</summary>
    public float Size { get; set; } = 17;

    public TextFace Face { get; set; }

    public TextAlign Align { get; set; }

    public TextFit Fit { get; set; }

    /// <summary>The width of the dark outline around its letters.</summary>
    public float RimWidth { get; set; }

    /// <summary>Whether it always runs from right to left. By default its first letter decides.</summary>
    public bool IsRightToLeft { get; set; }

    /// <summary>The area that its letters took when it was last drawn.</summary>
    public Area Written { get; private set; }

    /// <summary>Whether the text was cut off with an ellipsis when it was last drawn.</summary>
    public bool IsCut { get; private set; }

    /// <summary>Shows a text literally, without reading markup in it. For texts that players have typed, such as their names.</summary>
    public void SetPlain(string text)
    {
        Text = text;
        isPlain = true;
    }

    /// <summary>Replaces {[NAME]} in the term's text by a value.</summary>
    public void Set(string name, string value) => Set(name, value, false);

    /// <summary>Replaces {[NAME]} in the term's text by the text of another term.</summary>
    public void SetTerm(string name, string term) => Set(name, term, true);

    protected override float Want(int axis)
    {
        whole ??= new(World);
        if (axis == 0)
        {
            whole.Update(Look, new(float.MaxValue));
            return MathF.Ceiling(whole.Width) + Padding.Sum.X;
        }

        var (_, room) = Room(0);
        return (Fit == TextFit.Wrap ? FitInto(new(room, float.MaxValue)).Height : whole.Height) + Padding.Sum.Y;
    }

    /// <summary>Enough room for a word in the smallest letters, or for the beginning of a longer text.</summary>
    protected override float Need(int axis)
    {
        const float beginning = 64;
        var look = Look;
        return axis == 0
            ? MathF.Min(beginning, MathF.Ceiling(whole!.Width * look.Least / look.Size)) + Padding.Sum.X
            : look.Least * TextLook.LineHeight + Padding.Sum.Y;
    }

    protected override void Draw(ScreenText screen)
    {
        var (left, width) = Room(0);
        var (low, height) = Room(1);
        var layout = FitInto(new(width, height));
        IsCut = layout.IsCut;
        var align = Align == TextAlign.Left && BeginsAtRight ? TextAlign.Right : Align;
        var top = low + (height + layout.Height) / 2;
        var lineHeight = layout.Size * TextLook.LineHeight;
        var font = World.View.Fonts.Of(layout.Size, layout.Face);
        Written = new(new(left + (width - layout.Width) * (int)align / 2f, top - layout.Height), new(layout.Width, layout.Height));
        var color = OffColor is { } off && IsOff ? off : Color;
        for (var i = 0; i < layout.Pieces.Count; i++)
        {
            var piece = layout.Pieces[i];
            var start = left + (width - layout.WidthOf(piece.Line)) * (int)align / 2f + piece.Left;
            var middle = top - (piece.Line + 0.5f) * lineHeight;
            if (piece.Picture is not null)
                screen.Show(piece.Picture, new(start + layout.Size * TextLayout.PictureWidth / 2, middle), new(layout.Size * TextLayout.PictureWidth));
            else if (piece.Text.Length > 0)
                screen.Add(new(ScreenItemKind.Text, new(start, middle - font.HeightOf(piece.Text) * layout.Size / 2), new(layout.Size))
                {
                    Text = piece.Text,
                    Color = piece.Color ?? color,
                    Face = layout.Face,
                    RimWidth = RimWidth,
                });
        }
    }

    private bool BeginsAtRight => IsRightToLeft || ReadingOrder.IsNeeded(Text) && ReadingOrder.BeginsAtRight(Text);

    private bool IsOff
    {
        get
        {
            var around = Outside;
            while (around is not null and not Control)
                around = around.Outside;

            return around is Control { IsInteractable: false };
        }
    }

    private TextLook Look => new(Text, Size, Face, Fit, IsRightToLeft, isPlain && Term is null);

    /// <summary>Returns the layout of the text: unchanged where there is room for it, otherwise made to fit.</summary>
    private TextLayout FitInto(Vector2 room)
    {
        whole ??= new(World);
        whole.Update(Look, new(float.MaxValue));
        if (whole.Width <= room.X + 0.5f && whole.Height <= room.Y + 0.5f)
            return whole;

        broken ??= new(World);
        broken.Update(Look, new(room.X, float.MaxValue));
        if (broken.Height <= room.Y + 0.5f || Fit != TextFit.Wrap)
            return broken;

        squeezed ??= new(World);
        squeezed.Update(Look, room);
        return squeezed;
    }

    private void Set(string name, string value, bool isTerm)
    {
        var place = parts.FindIndex(part => part.Name == name);
        if (place >= 0 && parts[place] == (name, value, isTerm))
            return;

        if (place >= 0)
            parts[place] = (name, value, isTerm);
        else
            parts.Add((name, value, isTerm));

        unfilled = null;
    }

    private string Fill(string text)
    {
        if (parts.Count == 0 || ReferenceEquals(text, unfilled))
            return parts.Count == 0 ? text : filled;

        unfilled = filled = text;
        foreach (var (name, value, isTerm) in parts)
            filled = filled.Replace($"{{[{name}]}}", isTerm ? World.Translations[value] : value);

        return filled;
    }
}
