namespace Borvane.Client.Ui.Look;

/// <summary>Slowly turning rays of light behind a reward. They reach far beyond the widget's edges.</summary>
public sealed class Rays : Widget
{
    private const int Count = 18;
    private const int Pixels = 512;
    private const float DegreesASecond = 12;

    private static readonly Lazy<Texture> Picture = new(Paint);

    public Color Color { get; set; } = Palette.Honey;

    /// <summary>How far the rays reach.</summary>
    public float Size { get; init; } = 1500;

    /// <summary>The size of the glow in the middle; 0 for none.</summary>
    public float Glow { get; init; } = 420;

    protected override void Draw(ScreenText screen)
    {
        screen.Show(Picture.Value, Area.Middle, new(Size), tint: Color.Lerp(Color, Color.White, 0.25f), turn: (float)(-screen.Time * DegreesASecond % 360));
        if (Glow <= 0)
            return;

        Disc(screen, Glow * 1.7f, Color.WithOpacity(0.5f));
        Disc(screen, Glow * 0.7f, Color.Lerp(Color, Color.White, 0.6f).WithOpacity(0.55f));
    }

    private void Disc(ScreenText screen, float size, Color color) =>
        screen.Add(new(ScreenItemKind.Box, Area.Middle, new(size)) { Corner = size / 2, Color = color, LowColor = color, Soft = size * 0.9f });

    private static Texture Paint()
    {
        var pixels = new byte[Pixels * Pixels * 4];
        for (var i = 0; i < Pixels * Pixels; i++)
        {
            var place = new Vector2(i % Pixels + 0.5f, i / Pixels + 0.5f) * 2 / Pixels - Vector2.One;
            var distance = place.Length();
            var turn = MathF.Atan2(place.Y, place.X) / MathF.Tau * Count;

            // Nearly half of each sector is lit, with edges that are smoothed over one pixel.
            var edge = (0.22f - MathF.Abs(turn - MathF.Round(turn))) / Count * MathF.Tau * distance * Pixels / 2;
            var strength = Math.Clamp(edge + 0.5f, 0, 1) * MathF.Pow(MathF.Max(0, 1 - distance), 1.5f);
            pixels.AsSpan(i * 4, 3).Fill(byte.MaxValue);
            pixels[i * 4 + 3] = (byte)(strength * byte.MaxValue);
        }

        return new(Pixels, Pixels, pixels);
    }
}
