namespace Borvane.Client.Match.Readouts;

/// <summary>Draws a key as it lies before the player.</summary>
internal static class KeyCap
{
    private const float Height = 22;
    private const float LetterSize = 14;

    private static readonly Color Face = Color.Hex(0x3A4058);
    private static readonly Color Side = new(12, 14, 24, 230);
    private static readonly Color Rim = Color.Hex(0x8D94B0);

    /// <summary>How wide the key with this text is.</summary>
    public static float WidthOf(ScreenText screen, string text) => MathF.Max(Height, screen.Measure(text, LetterSize) + 12);

    public static void Show(ScreenText screen, Vector2 place, string text)
    {
        var size = new Vector2(WidthOf(screen, text), Height);
        screen.Box(place - new Vector2(0, 2), size + new Vector2(1, 2), 6, Side);
        screen.Box(place, size, 5, Face, Rim, 1);
        screen.Write(text, place - new Vector2(0, 5), LetterSize, align: TextAlign.Center);
    }
}
