namespace Borvane.Engine;

/// <summary>A bar above its object: health, armour, progress.</summary>
public sealed class WorldBar : Component
{
    public Vector3 Offset { get; set; } = new(0, 2.1f, 0);

    /// <summary>Pixels, as <see cref="ScreenText.Size"/> counts them.</summary>
    public Vector2 Size { get; set; } = new(62, 9);

    /// <summary>Pixels that it is drawn above the offset's place, for a second bar over the first.</summary>
    public float Lift { get; set; } = 10;

    /// <summary>How much of it is full, 0 to 1.</summary>
    public float Filled { get; set; } = 1;

    /// <summary>How much of it was full a moment ago. The difference is shown in white.</summary>
    public float Lost { get; set; }

    public Color Color { get; set; } = Color.Hex(0x6BE36B);

    public Color Back { get; set; } = new(12, 16, 28, 205);

    /// <summary>The number of equal parts into which thin lines divide it.</summary>
    public int Parts { get; set; } = 1;

    protected override void Enabled() => World.View.Bars.Add(this);

    protected override void Disabled() => World.View.Bars.Remove(this);
}
