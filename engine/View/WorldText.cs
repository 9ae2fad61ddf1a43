namespace Borvane.Engine;

/// <summary>A line of text above its object, always upright and of one size on the screen.</summary>
public sealed class WorldText : Component
{
    public string Text { get; set; } = "";

    /// <summary>From the object, in the world's directions.</summary>
    public Vector3 Offset { get; set; } = new(0, 2.1f, 0);

    /// <summary>Pixels of <see cref="ScreenText.Size"/> that it is drawn above the offset's place.</summary>
    public float Lift { get; set; } = 26;

    public float Size { get; set; } = 17;

    public Color Color { get; set; } = Color.White;

    protected override void Enabled() => World.View.Texts.Add(this);

    protected override void Disabled() => World.View.Texts.Remove(this);
}
