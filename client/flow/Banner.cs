namespace Borvane.Client.Flow;

/// <summary>Draws a message in the middle of the screen, on a plate that hides the names and bars behind it.</summary>
internal static class Banner
{
    /// <summary>The space above and below a line, relative to its text size.</summary>
    private const float Above = 1.05f, Below = 0.33f;

    private static readonly Color Back = new(16, 20, 36, 165);

    public static void Show(ScreenText screen, float top, params ReadOnlySpan<(string Text, float Size, Color Color)> lines)
    {
        var height = 0f;
        var width = 0f;
        foreach (var (text, size, _) in lines)
        {
            height += size * (Above + Below);
            width = MathF.Max(width, screen.Measure(text, size));
        }

        var middle = screen.Size.X / 2;
        screen.Box(new(middle, top - height / 2), new(width + 24, height), 9, Back);
        foreach (var (text, size, color) in lines)
        {
            screen.Write(text, new(middle, top - size * Above), size, color, TextAlign.Center);
            top -= size * (Above + Below);
        }
    }
}
