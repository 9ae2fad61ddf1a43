namespace Borvane.Client.Ui.Look;

/// <summary>The colours of a bar's filling, from light to dark. Leaf is for progress that is complete.</summary>
public sealed class BarSkin(Color light, Color main, Color low) : Skin
{
    public static readonly BarSkin Teal = new(Color.Hex(0xC2FBF4), Palette.Teal, Color.Hex(0x1F9D96));
    public static readonly BarSkin Leaf = new(Color.Hex(0xD0FF9E), Palette.Leaf, Color.Hex(0x49AB37));
    public static readonly BarSkin Honey = new(Color.Hex(0xFFF0A6), Palette.Honey, Color.Hex(0xEF9A1A));
    public static readonly BarSkin Sky = new(Color.Hex(0xB4E6FF), Palette.Sky, Color.Hex(0x2D83D6));
    public static readonly BarSkin Storm = new(Color.Hex(0xE6C2FF), Palette.Storm, Color.Hex(0x8536CC));

    /// <summary>Teal with almost square ends, for a bar that joins the things beside it.</summary>
    public static readonly BarSkin Rail = new(Color.Hex(0xC2FBF4), Palette.Teal, Color.Hex(0x1F9D96)) { Corner = Rim };

    private const float Rim = 3;

    private static readonly Color Hollow = Color.Hex(0x141A30);

    private float Corner { get; init; } = 12;

    public override void Draw(Widget widget, ScreenText screen)
    {
        var bar = (Bar)widget;
        Draw(screen, bar.Area, bar.Part);
    }

    internal void Draw(ScreenText screen, in Area area, float part)
    {
        var corner = CornerOf(area);
        screen.Box(area.Middle, area.Size, corner, Hollow, Palette.Ink, Rim);
        var inner = area.Grow(-Rim);
        var width = inner.Size.X * part;
        if (width < 1)
            return;

        Fill(screen, inner, width, corner - Rim);
    }

    /// <summary>Draws a second filling over that of a bar that is drawn already.</summary>
    internal void Fill(ScreenText screen, in Area area, float part)
    {
        var inner = area.Grow(-Rim);
        if (inner.Size.X * part >= 1)
            Fill(screen, inner, inner.Size.X * part, CornerOf(area) - Rim);
    }

    private float CornerOf(in Area area) => MathF.Min(Corner, area.Size.Y / 2);

    private void Fill(ScreenText screen, in Area inner, float width, float corner)
    {
        // A filling that is shorter than its two round ends is drawn with both and then clipped.
        var whole = MathF.Max(width, corner * 2);
        if (whole > width)
            screen.Clip(new(inner.Low.X + width / 2, inner.Middle.Y), new(width, inner.Size.Y));

        var middle = new Vector2(inner.Low.X + whole / 2, inner.Middle.Y);
        screen.Box(middle, new(whole, inner.Size.Y), corner, main, lowColor: low);
        var upper = inner.Size.Y * 0.5f;
        screen.Box(middle + new Vector2(0, (inner.Size.Y - upper) / 2), new(whole, upper), corner, light, lowColor: main);
        if (whole > width)
            screen.EndClip();
    }
}

/// <summary>Shows points as a row of blocks, one for each point of the scale.</summary>
public sealed class Pips : Widget
{
    private const float Block = 16;
    private const float Gap = 5;

    private static readonly Color Empty = Color.Hex(0x0C1122);
    private static readonly Color EmptyRim = Color.Hex(0x46557F);

    public Pips() => Height = Block;

    public int Most { get; set; } = 10;

    public int Points { get; set; }

    protected override float Want(int axis) => axis == 0 ? Most * (Block + Gap) - Gap : Block;

    protected override void Draw(ScreenText screen)
    {
        var width = (Area.Size.X + Gap) / Most - Gap;
        for (var i = 0; i < Most; i++)
        {
            var place = new Vector2(Area.Low.X + i * (width + Gap) + width / 2, Area.Middle.Y);
            if (i < Points)
                screen.Box(place, new(width, Block), 5, Color.Hex(0xFFF0A6), Palette.Ink, 2, lowColor: Palette.Honey);
            else
                screen.Box(place, new(width, Block), 5, Empty, EmptyRim, 2);
        }
    }
}

/// <summary>Adds bars.</summary>
public static class BarParts
{
    /// <summary>Adds a bar with a text in it, which its label holds: <c>bar.Object.GetInChildren&lt;Label&gt;()</c>.</summary>
    public static Bar AddBar(this Widget into, BarSkin skin, float part = 0, string text = "", float height = 26)
    {
        var bar = into.Add(new Bar { Part = part, Skin = skin, Width = Length.Fill, Height = height, Padding = new(8, 0) });
        bar.AddLabel(TextStyle.Small with { Size = MathF.Max(15, height * 0.6f) }, text: text).Align = TextAlign.Center;
        return bar;
    }
}
