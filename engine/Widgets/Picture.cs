namespace Borvane.Engine;

/// <summary>A picture, as large as its sides say.</summary>
public sealed class Picture : Widget
{
    public ScreenPicture? Shown { get; set; }

    public Color Tint { get; set; } = Color.White;

    /// <summary>0 in colour, 1 in grey.</summary>
    public float Grey { get; set; }

    public float Corner { get; set; }

    /// <summary>How much of it is seen, from its start to 1.</summary>
    public float Fill { get; set; } = 1;

    protected override void Draw(ScreenText screen)
    {
        if (Shown is not null)
            screen.Add(new(ScreenItemKind.Picture, Area.Middle, Area.Size) { Picture = Shown, Color = Tint, Grey = Grey, Corner = Corner });
    }
}
