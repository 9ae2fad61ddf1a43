namespace Borvane.Engine;

/// <summary>A picture, as large as it can be in its place without being stretched.</summary>
public sealed class Picture : Widget
{
    public ScreenPicture? Shown { get; set; }

    public Color Tint { get; set; } = Color.White;

    /// <summary>0 in colour, 1 in grey.</summary>
    public float Grey { get; set; }

    public float Corner { get; set; }

    protected override void Draw(ScreenText screen)
    {
        if (Shown is null)
            return;

        var height = MathF.Min(Area.Size.Y, Area.Size.X / Shown.Proportion);
        screen.Add(new(ScreenItemKind.Picture, Area.Middle, new(height * Shown.Proportion, height))
        {
            Picture = Shown, Color = Tint, Grey = Grey, Corner = Corner,
        });
    }
}
