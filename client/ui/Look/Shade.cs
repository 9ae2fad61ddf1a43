namespace Borvane.Client.Ui.Look;

/// <summary>Darkens the game behind a screen, so that the screen stands out.</summary>
public sealed class Shade : Widget
{
    public Shade() => Width = Height = Length.Fill;

    /// <summary>The distance in metres beyond which the game is blurred. Null keeps all of it sharp.</summary>
    public float? SharpTo { get; init; }

    protected override void Draw(ScreenText screen)
    {
        if (SharpTo is { } distance)
            screen.Blur(distance);

        screen.Box(Area.Middle, Area.Size, 0, Color.Hex(0x22305C).WithOpacity(0.25f), lowColor: Palette.Ink.WithOpacity(0.6f));
    }
}

/// <summary>Confetti that falls for a winner.</summary>
public sealed class Confetti : Widget
{
    private const int Count = 90;

    private static readonly Color[] Colors = [Palette.Honey, Palette.Leaf, Palette.Tile, Palette.Sky, Palette.Storm, Palette.Cream];

    public Confetti() => Width = Height = Length.Fill;

    protected override void Draw(ScreenText screen)
    {
        for (var i = 0; i < Count; i++)
        {
            // Each has its own lane, speed and flutter, which follow from its number.
            var (lane, pace) = (Fraction(i * 0.618f), 0.09f + 0.09f * Fraction(i * 0.37f));
            var time = (float)(screen.Time % 1000);
            var fall = Fraction(i * 0.271f + time * pace);
            var sway = MathF.Sin(time * (1 + lane) + i) * 24;
            var flip = MathF.Abs(MathF.Cos(time * (2 + lane * 2) + i));
            var place = Area.Low + new Vector2(lane * Area.Size.X + sway, (1 - fall) * (Area.Size.Y + 40) - 20);
            screen.Add(new(ScreenItemKind.Box, place, new(12, 3 + 11 * flip))
            {
                Color = Colors[i % Colors.Length], LowColor = Colors[i % Colors.Length], Corner = 2, Turn = i * 40 + time * 60,
            });
        }
    }

    private static float Fraction(float value) => value - MathF.Floor(value);
}
