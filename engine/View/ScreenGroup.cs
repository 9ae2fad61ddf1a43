namespace Borvane.Engine;

/// <summary>The transform and the opacity that all items in a group on the screen share.</summary>
/// <param name="Turn">Degrees, counterclockwise.</param>
internal readonly record struct ScreenGroup(Matrix3x2 Places, float Scale, float Turn, float Opacity)
{
    public static readonly ScreenGroup None = new(Matrix3x2.Identity, 1, 0, 1);

    public ScreenGroup Within(Vector2 about, float opacity, float scale, float turn, Vector2 shift)
    {
        var own = Matrix3x2.CreateScale(scale, about) * Matrix3x2.CreateRotation(float.DegreesToRadians(turn), about) * Matrix3x2.CreateTranslation(shift);
        return new(own * Places, Scale * scale, Turn + turn, Opacity * opacity);
    }

    public Vector2 Apply(Vector2 place) => Vector2.Transform(place, Places);

    public ScreenItem Apply(in ScreenItem item) => item with
    {
        Place = Apply(item.Place),
        Size = item.Size * Scale,
        Corner = item.Corner * Scale,
        RimWidth = item.RimWidth * Scale,
        Soft = item.Soft * Scale,
        Thickness = item.Thickness * Scale,
        Turn = item.Turn + Turn,
        Face = Fonts.Choose(item.Size.Y, item.Face),
        Color = Fade(item.Color),
        LowColor = Fade(item.LowColor),
        Rim = Fade(item.Rim),
    };

    private Color Fade(Color color) => color.WithOpacity(color.A / 255f * Opacity);
}
