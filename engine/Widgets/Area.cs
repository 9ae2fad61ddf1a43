namespace Borvane.Engine;

/// <summary>A rectangle of the screen, in the pixels of <see cref="ScreenText.Size"/>; y goes up.</summary>
public readonly record struct Area(Vector2 Low, Vector2 Size)
{
    public Vector2 High => Low + Size;

    public Vector2 Middle => Low + Size / 2;

    public bool Contains(Vector2 point) => point.X >= Low.X && point.Y >= Low.Y && point.X < High.X && point.Y < High.Y;

    public bool Overlaps(in Area other) => Low.X < other.High.X && Low.Y < other.High.Y && High.X > other.Low.X && High.Y > other.Low.Y;

    /// <summary>Returns the area with a length added on each side; a negative one makes it smaller.</summary>
    public Area Grow(float by) => new(Low - new Vector2(by), Size + new Vector2(by * 2));
}

/// <summary>Room along the four edges. A single number applies to all of them.</summary>
public readonly record struct Edges(float Left, float Right, float Top, float Bottom)
{
    public Edges(float sides, float ends)
        : this(sides, sides, ends, ends)
    {
    }

    public Vector2 Low => new(Left, Bottom);

    public Vector2 Sum => new(Left + Right, Top + Bottom);

    public static implicit operator Edges(float all) => new(all, all);
}

/// <summary>Anchor points in a rectangle, from (0, 0) at the lower left to (1, 1).</summary>
public static class At
{
    public static readonly Vector2 TopLeft = new(0, 1);
    public static readonly Vector2 Top = new(0.5f, 1);
    public static readonly Vector2 TopRight = new(1, 1);
    public static readonly Vector2 Left = new(0, 0.5f);
    public static readonly Vector2 Middle = new(0.5f, 0.5f);
    public static readonly Vector2 Right = new(1, 0.5f);
    public static readonly Vector2 BottomLeft = new(0, 0);
    public static readonly Vector2 Bottom = new(0.5f, 0);
    public static readonly Vector2 BottomRight = new(1, 0);
}
