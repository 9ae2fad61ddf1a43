namespace Borvane.Engine;

/// <summary>How much of something there is, as a part of a disc or ring that goes with the clock.</summary>
public sealed class Dial : Widget
{
    /// <summary>0 is nothing, 1 the whole round.</summary>
    public float Part
    {
        get;
        set => field = Math.Clamp(value, 0, 1);
    }

    public Color Color { get; set; } = Color.White;

    /// <summary>Of a ring; 0 for a disc.</summary>
    public float Thickness { get; set; }

    /// <summary>Degrees from the top at which it begins.</summary>
    public float From { get; set; }

    protected override void Draw(ScreenText screen)
    {
        var size = MathF.Min(Area.Size.X, Area.Size.Y);
        if (Part > 0)
            screen.Add(new(ScreenItemKind.Arc, Area.Middle, new(size)) { Color = Color, From = From, Sweep = 360 * Part, Thickness = Thickness > 0 ? Thickness : size / 2 });
    }
}
