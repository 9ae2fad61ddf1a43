namespace Borvane.Client.Match.Overlays;

/// <summary>Writes small lines of text below each other, at a side of the screen.</summary>
internal ref struct OverlayLines(ScreenText screen, int line = 0, TextAlign side = TextAlign.Left)
{
    private const float Margin = 20;
    private const float Size = 13;
    private const float Height = 16;

    public void Write(string text, Color? color = null)
    {
        var place = new Vector2(side == TextAlign.Left ? Margin : screen.Size.X - Margin, screen.Size.Y - Margin - Height * line++);
        screen.Write(text, place, Size, color, side);
    }
}
