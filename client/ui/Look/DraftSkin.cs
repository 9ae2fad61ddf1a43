namespace Borvane.Client.Ui.Look;

/// <summary>Blueprint paper: white lines on blue.</summary>
public sealed class DraftSkin : Skin
{
    public static readonly DraftSkin Paper = new();

    /// <summary>A field on that paper.</summary>
    public static readonly Plate Field = new()
    {
        Color = Color.Hex(0x16346C).WithOpacity(0.8f), Rim = Color.White.WithOpacity(0.24f), RimWidth = 2, Corner = 12,
    };

    private const float Step = 40;

    private static readonly Plate Sheet = new()
    {
        Color = Color.Hex(0x3B74CE), LowColor = Color.Hex(0x2657AB), Rim = Palette.Ink, RimWidth = 3, Corner = 26, Shadow = 12,
    };

    public override void Draw(Widget widget, ScreenText screen)
    {
        var area = widget.Area;
        Sheet.Draw(screen, area);
        var glow = Color.Hex(0x5B95EC).WithOpacity(0.4f);
        screen.Add(new(ScreenItemKind.Box, area.Middle + new Vector2(0, area.Size.Y * 0.12f), area.Size * 0.55f)
        {
            Corner = area.Size.Y * 0.27f, Color = glow, LowColor = glow, Soft = area.Size.Y * 0.4f,
        });
        var line = Color.White.WithOpacity(0.08f);
        for (var x = area.Low.X + Step; x < area.High.X - 8; x += Step)
            screen.Box(new(x, area.Middle.Y), new(2, area.Size.Y - 8), 0, line);

        for (var y = area.Low.Y + Step; y < area.High.Y - 8; y += Step)
            screen.Box(new(area.Middle.X, y), new(area.Size.X - 8, 2), 0, line);

        screen.Box(area.Middle, area.Size - new Vector2(28), 14, Color.White.WithOpacity(0), Color.White.WithOpacity(0.3f), 2);
    }
}
