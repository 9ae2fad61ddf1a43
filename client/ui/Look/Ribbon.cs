namespace Borvane.Client.Ui.Look;

/// <summary>A ribbon across the whole screen with a few large words, for great moments.</summary>
public sealed class Ribbon : Widget
{
    private const float Margin = 40;

    public Ribbon() => Width = Height = Length.Fill;

    public required string Term { get; set; }

    public Paint Paint { get; init; } = Paint.Honey;

    public float Thickness { get; init; } = 150;

    /// <summary>In degrees.</summary>
    public float Slope { get; init; } = 2.6f;

    /// <summary>The letters shrink where there is less room.</summary>
    public float LetterSize { get; init; } = 96;

    protected override void Draw(ScreenText screen)
    {
        // Wider than the screen, as the tilted ribbon would not reach the corners otherwise.
        var size = new Vector2(Area.Size.X * 1.2f, Thickness);
        var middle = Area.Middle;
        Band(screen, middle - new Vector2(0, 12), size + new Vector2(0, 8), Palette.Shadow.WithOpacity(0.45f), Palette.Shadow.WithOpacity(0.45f), soft: 26);
        Band(screen, middle, size + new Vector2(0, 8), Palette.Ink, Palette.Ink);
        Band(screen, middle, size, Paint.Light, Paint.Low);
        Band(screen, middle + new Vector2(0, 5), size - new Vector2(0, 18), Paint.Light, Paint.Main);
        var text = World.Translations[Term];
        var letters = LetterSize * MathF.Min(1, (Area.Size.X - Margin) / MathF.Max(1, screen.Measure(text, LetterSize, TextFace.Display)));
        screen.Add(new(ScreenItemKind.Text, middle - new Vector2(0, letters * 0.32f), new(letters))
        {
            Text = text, Color = Color.White, Face = TextFace.Display, RimWidth = letters / 12, Align = TextAlign.Center, Turn = Slope,
        });
    }

    private void Band(ScreenText screen, Vector2 middle, Vector2 size, Color color, Color low, float soft = 0) =>
        screen.Add(new(ScreenItemKind.Box, middle, size) { Color = color, LowColor = low, Turn = Slope, Soft = soft });
}
