namespace Borvane.Client.Ui.Look;

/// <summary>
/// The striped canvas at the top of every full screen and every box. Its colour tells which part of the game the player is in.
/// </summary>
public sealed class Awning(Color color) : Widget
{
    public const float PageHeight = 34;

    private const float Stripe = 44;
    private const float Scallop = 16;

    private static readonly Color Cream = Color.Hex(0xFFF3DC);

    public static Color Inventory { get; } = Color.Hex(0xF27A3A);

    public static Color Shop { get; } = Color.Hex(0xFFC132);

    public static Color Quests { get; } = Color.Hex(0x6FC04A);

    public static Color Season { get; } = Color.Hex(0x2FB5B0);

    public static Color Heroes { get; } = Color.Hex(0xE4588F);

    public static Color Level { get; } = Color.Hex(0x4F9DF0);

    public static Color Settings { get; } = Color.Hex(0x7486B8);

    public static Color Errors { get; } = Color.Hex(0xEA5443);

    public Color Color { get; set; } = color;

    protected override void Draw(ScreenText screen)
    {
        var area = Area;
        screen.Add(new(ScreenItemKind.Box, new(area.Middle.X, area.Low.Y + 1), new(area.Size.X, 16))
        {
            Color = Palette.Shadow.WithOpacity(0.5f), LowColor = Palette.Shadow.WithOpacity(0.5f), Soft = 12,
        });

        // The stripes' round upper ends lie above the canvas, so they are clipped off.
        screen.Clip(area.Middle, area.Size);
        var count = (int)MathF.Ceiling(area.Size.X / Stripe);
        count += 1 - count % 2;
        var left = area.Middle.X - count * Stripe / 2;
        for (var i = 0; i < count; i++)
            DrawStripe(screen, left + (i + 0.5f) * Stripe, i % 2 == 0 ? Color : Cream);

        screen.EndClip();
    }

    private void DrawStripe(ScreenText screen, float x, Color color)
    {
        var (low, height) = (Area.Low.Y, Area.Size.Y);
        screen.Box(new(x, low + height / 2 + Scallop / 2), new(Stripe + 1.5f, height + Scallop), Scallop, color, Palette.Ink, 2.2f);

        // A shadow below the pole, and a fold: a dark line with a light one below it.
        var inner = Stripe - 3;
        screen.Box(new(x, low + height * 0.75f), new(inner, height * 0.5f), 0, Color.Black.WithOpacity(0.2f), lowColor: Color.Black.WithOpacity(0));
        screen.Box(new(x, low + height * 0.38f), new(inner, 1.5f), 0, Color.Black.WithOpacity(0.16f));
        screen.Box(new(x, low + height * 0.34f), new(inner, 1.5f), 0, Color.White.WithOpacity(0.2f));
    }
}
