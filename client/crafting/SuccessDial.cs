using Borvane.Client.Ui.Look;

namespace Borvane.Client.Crafting;

/// <summary>Half a ring that shows the chance of success: that of the recipe, what coolant adds, and the limit.</summary>
public sealed class SuccessDial : Widget
{
    private const float Thickness = 34;
    private const float Rim = 5;
    private const float Seconds = 0.4f;

    private static readonly Color Hollow = Color.Hex(0x16346C);
    private static readonly Color Added = Color.Hex(0xB4F09A);

    private float shown;

    /// <summary>In percent, like the next two.</summary>
    public float Base { get; set; }

    public float Rate { get; set; }

    public float Cap { get; set; }

    protected override void Update()
    {
        var step = World.Clock.Delta / Seconds * 100;
        shown += Math.Clamp(Rate - shown, -step, step);
    }

    protected override void Draw(ScreenText screen)
    {
        var size = MathF.Min(Area.Size.X, (Area.Size.Y - Thickness / 2) * 2);
        var middle = new Vector2(Area.Middle.X, Area.Low.Y + Thickness / 2 + Rim);
        Arc(screen, middle, size, Thickness, 100, Palette.Ink);
        Arc(screen, middle, size - Rim * 2, Thickness - Rim * 2, 100, Hollow);
        if (shown > Base)
            Arc(screen, middle, size - Rim * 2, Thickness - Rim * 2, shown, Added);

        if (shown > 0)
            Arc(screen, middle, size - Rim * 2, Thickness - Rim * 2, MathF.Min(shown, Base), Palette.Leaf);

        if (Cap is <= 0 or >= 100)
            return;

        var turn = 180 - Cap * 1.8f;
        var (sine, cosine) = MathF.SinCos(float.DegreesToRadians(turn));
        screen.Box(middle + new Vector2(cosine, sine) * (size - Thickness) / 2, new(Thickness + 8, 4), 2, Color.White, turn: turn);
    }

    /// <summary>Draws an arc. Its length includes the round ends.</summary>
    private static void Arc(ScreenText screen, Vector2 middle, float size, float thickness, float percent, Color color) =>
        screen.Add(new(ScreenItemKind.Arc, middle, new(size)) { Color = color, From = -90, Sweep = percent * 1.8f, Thickness = thickness });
}
