namespace Borvane.Engine;

/// <summary>A disc, ring or slice painted on the ground below its object: reach, pick-up radius, aim fan.</summary>
public sealed class GroundMark : Component
{
    public float Radius { get; set; } = 1;

    /// <summary>A hole in the middle makes it a ring.</summary>
    public float InnerRadius { get; set; }

    /// <summary>
    /// The whole angle of a slice in degrees, with the object's forward direction in its middle. 360 is a full circle.
    /// </summary>
    public float Angle { get; set; } = 360;

    public Color Fill { get; set; } = Color.White.WithOpacity(0.2f);

    public Color Edge { get; set; } = Color.White.WithOpacity(0.8f);

    public float EdgeWidth { get; set; } = 0.06f;

    /// <summary>
    /// How far a slice reaches where obstacles shorten it: one distance for each of its equal parts, from left to right. If
    /// empty, it reaches to its radius.
    /// </summary>
    public List<float> Reaches { get; } = [];

    /// <summary>The share of opacity that such a slice still has at its radius.</summary>
    public float Fade { get; set; } = 1;

    protected override void Enabled() => World.View.Marks.Add(this);

    protected override void Disabled() => World.View.Marks.Remove(this);
}
