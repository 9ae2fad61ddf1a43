namespace Borvane.Client.Match.Readouts;

/// <summary>News in the middle of the picture, on a plate that hides the names and bars behind it.</summary>
internal static class Banner
{
    /// <summary>Of a letter's size: what is free above and below a line, and how wide a letter is at most.</summary>
    private const float Above = 1.05f, Below = 0.33f, Width = 0.52f;

    private static readonly Color Back = new(16, 20, 36, 165);

    public static void Show(ScreenText screen, float top, params ReadOnlySpan<(string Text, float Size, Color Color)> lines)
    {
        var middle = screen.Size.X / 2;
        var low = top;
        var width = 0f;
        foreach (var (text, size, color) in lines)
        {
            screen.Write(text, new(middle, low - size * Above), size, color, TextAlign.Center);
            low -= size * (Above + Below);
            width = MathF.Max(width, text.Length * size * Width);
        }

        screen.Box(new(middle, (top + low) / 2), new(width + 24, top - low), 9, Back);
    }
}
