namespace Borvane.Client.Ui.Look;

/// <summary>A honey ribbon across the whole screen with a few large words: the great moments of a match.</summary>
public sealed class Ribbon : Widget
{
    private const float Thickness = 150;
    private const float Slope = 2.6f;
    private const float LetterSize = 96;

    public Ribbon() => Width = Height = Length.Fill;

    public required string Term { get; set; }

    protected override void Draw(ScreenText screen)
    {
        // Turned, it would not reach the corners otherwise.
        var size = new Vector2(Area.Size.X * 1.2f, Thickness);
        var middle = Area.Middle;
        Band(screen, middle - new Vector2(0, 12), size + new Vector2(0, 8), Palette.Shadow.WithOpacity(0.45f), Palette.Shadow.WithOpacity(0.45f), soft: 26);
        Band(screen, middle, size + new Vector2(0, 8), Palette.Ink, Palette.Ink);
        Band(screen, middle, size, Paint.Honey.Light, Paint.Honey.Low);
        Band(screen, middle + new Vector2(0, 5), size - new Vector2(0, 18), Paint.Honey.Light, Paint.Honey.Main);
        screen.Add(new(ScreenItemKind.Text, middle - new Vector2(0, LetterSize * 0.32f), new(LetterSize))
        {
            Text = World.Translations[Term], Color = Color.White, Face = TextFace.Display, RimWidth = 8, Align = TextAlign.Center, Turn = Slope,
        });
    }

    private static void Band(ScreenText screen, Vector2 middle, Vector2 size, Color color, Color low, float soft = 0) =>
        screen.Add(new(ScreenItemKind.Box, middle, size) { Color = color, LowColor = low, Turn = Slope, Soft = soft });
}
