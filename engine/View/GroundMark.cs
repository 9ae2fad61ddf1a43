namespace Borvane.Engine;

/// <summary>A disc, ring or slice painted on the ground below its object: reach, pick-up radius, aim fan.</summary>
public sealed class GroundMark : Component
{
    public float Radius { get; set; } = 1;

    /// <summary>A hole in the middle makes it a ring.</summary>
    public float InnerRadius { get; set; }

    /// <summary>Degrees to both sides of the object's forward direction together; 360 is whole.</summary>
    public float Angle { get; set; } = 360;

    public Color Fill { get; set; } = Color.White.WithOpacity(0.2f);

    public Color Edge { get; set; } = Color.White.WithOpacity(0.8f);

    public float EdgeWidth { get; set; } = 0.06f;

    /// <summary>How far a slice reaches where something is in its way: parts of it from left to right. Without any it reaches to its radius.</summary>
    public List<float> Reaches { get; } = [];

    /// <summary>Part of their paint that such slices still have at the radius.</summary>
    public float Fade { get; set; } = 1;

    protected override void Enabled() => World.View.Marks.Add(this);

    protected override void Disabled() => World.View.Marks.Remove(this);
}
