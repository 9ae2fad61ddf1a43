namespace Borvane.Client.Ui.Look;

/// <summary>A surface that doesn't react to input: plates, wells, paper, wood.</summary>
public sealed class Plate : Skin
{
    /// <summary>Tinted glass, for everything that needs no other surface.</summary>
    public static readonly Plate Glass = new()
    {
        Color = Palette.Plate.WithOpacity(0.88f), LowColor = Palette.PlateLow.WithOpacity(0.92f), Rim = Palette.PlateRim, RimWidth = 2, Corner = 16, Shadow = 6,
    };

    /// <summary>A hollow in a plate.</summary>
    public static readonly Plate Well = new() { Color = Color.Hex(0x0D1224).WithOpacity(0.6f), Corner = 12 };

    /// <summary>A box over a screen, below its canvas.</summary>
    public static readonly Plate Box = new()
    {
        Color = Color.Hex(0x2C3862), LowColor = Color.Hex(0x1A213D), Rim = Palette.Ink, RimWidth = 3, Corner = 26, Shadow = 12,
    };

    public static readonly Plate Paper = new()
    {
        Color = Color.Hex(0xFFF6E4), LowColor = Color.Hex(0xF2DFB8), Corner = 8, Edge = 3, EdgeColor = Color.Hex(0xC3A877), Shadow = 4,
    };

    /// <summary>Paper for a task that is done.</summary>
    public static readonly Plate DonePaper = new()
    {
        Color = Color.Hex(0xEFFCD8), LowColor = Color.Hex(0xC5E79B), Corner = 8, Edge = 3, EdgeColor = Color.Hex(0x8CB565), Shadow = 4,
    };

    /// <summary>A notice board's frame; its inside is <see cref="Cork"/>.</summary>
    public static readonly Plate Wood = new()
    {
        Color = Color.Hex(0xA8703F), LowColor = Color.Hex(0x8D5A30), Rim = Palette.Ink, RimWidth = 4, Corner = 18, Shadow = 8,
    };

    public static readonly Plate Cork = new()
    {
        Color = Color.Hex(0x5B3A26), LowColor = Color.Hex(0x6E452B), Rim = Color.Hex(0x472B1B), RimWidth = 3, Corner = 8,
    };

    /// <summary>The shelf that goods stand on.</summary>
    public static readonly Plate Shelf = new()
    {
        Color = Color.Hex(0xD6935C), LowColor = Color.Hex(0xA9683A), Rim = Palette.Ink, RimWidth = 3, Corner = 6, Shadow = 6,
    };

    /// <summary>Behind a small picture or icon.</summary>
    public static readonly Plate Sign = new() { Color = Color.Hex(0x8FD0FF), LowColor = Color.Hex(0x3F95E8), Rim = Palette.Ink, RimWidth = 3, Corner = 14 };

    /// <summary>Behind a message that the player should act on.</summary>
    public static readonly Plate Alarm = new()
    {
        Color = Color.Hex(0xFF8468), LowColor = Color.Hex(0xC93524), Rim = Palette.Ink, RimWidth = 3, Corner = 12, Shadow = 4,
    };

    public required Color Color { get; init; }

    public Color? LowColor { get; init; }

    public Color Rim { get; init; }

    public float RimWidth { get; init; }

    public float Corner { get; init; }

    /// <summary>The height of the lower edge, which makes the plate look thick.</summary>
    public float Edge { get; init; }

    public Color EdgeColor { get; init; }

    /// <summary>The distance of its shadow. 0 for none.</summary>
    public float Shadow { get; init; }

    public override void Draw(Widget widget, ScreenText screen) => Draw(screen, widget.Area);

    internal void Draw(ScreenText screen, in Area area)
    {
        if (Shadow > 0)
            screen.Shade(area, Corner, Shadow);

        if (Edge > 0)
            screen.Box(area.Middle - new Vector2(0, Edge), area.Size, Corner, EdgeColor);

        screen.Box(area.Middle, area.Size, Corner, Color, Rim, RimWidth, lowColor: LowColor ?? Color);
    }
}

/// <summary>Shapes that several skins draw.</summary>
internal static class Strokes
{
    /// <summary>Draws a soft shadow at some distance below an area.</summary>
    public static void Shade(this ScreenText screen, in Area area, float corner, float distance) =>
        screen.Add(new(ScreenItemKind.Box, area.Middle - new Vector2(0, distance), area.Size)
        {
            Corner = corner,
            Color = Palette.Shadow.WithOpacity(0.4f),
            LowColor = Palette.Shadow.WithOpacity(0.4f),
            Soft = distance * 2.6f,
        });

    /// <summary>Draws a block with a lower edge, lit from above.</summary>
    /// <param name="edge">The visible height of the lower edge.</param>
    /// <param name="light">1, or more for a lighter block.</param>
    public static void Block(this ScreenText screen, in Area area, float corner, float rim, Paint paint, float edge, float light = 1)
    {
        screen.Box(area.Middle, area.Size, corner, paint.Low.Shade(light), Palette.Ink, rim);
        var inner = area.Grow(-rim);
        var face = new Area(inner.Low + new Vector2(0, edge), inner.Size - new Vector2(0, edge));
        corner = MathF.Max(0, corner - rim);
        screen.Box(face.Middle, face.Size, corner, paint.Shine.Shade(light));
        face = face with { Size = face.Size - new Vector2(0, 2) };
        screen.Box(face.Middle, face.Size, corner, paint.Main.Shade(light));

        // The lighter upper half fades to the main colour at its lower end, so its round corners there can't be seen.
        var upper = new Area(face.Low + new Vector2(0, face.Size.Y * 0.45f), new(face.Size.X, face.Size.Y * 0.55f));
        screen.Box(upper.Middle, upper.Size, corner, paint.Light.Shade(light), lowColor: paint.Main.Shade(light));
    }

    /// <summary>Draws a pulsing frame round the control that keys or gamepad have selected.</summary>
    public static void Frame(this ScreenText screen, in Area area, float corner, Color color)
    {
        const float width = 4, gap = 3, breath = 1.6f;
        var around = area.Grow(width + gap);
        var strength = 0.8f + 0.2f * (float)Math.Cos(screen.Time * Math.Tau / breath);
        screen.Box(around.Middle, around.Size, corner + width + gap, color.WithOpacity(0), color.WithOpacity(strength), width);
    }

    public static void Disc(this ScreenText screen, Vector2 place, float size, Color color, Color rim = default, float rimWidth = 0, Color? lowColor = null) =>
        screen.Box(place, new(size), size / 2, color, rim, rimWidth, lowColor: lowColor);
}
