namespace Borvane.Engine;

/// <summary>A ribbon through points that always faces the camera: aim lines, tracers, beams.</summary>
public sealed class LineView : Component
{
    public List<Vector3> Points { get; } = [];

    /// <summary>Whether the points are in the object's space rather than in the world's.</summary>
    public bool IsLocal { get; set; }

    public bool IsClosed { get; set; }

    public float StartWidth { get; set; } = 0.1f;

    public float EndWidth { get; set; } = 0.1f;

    public Color StartColor { get; set; } = Color.White;

    public Color EndColor { get; set; } = Color.White;

    /// <summary>Whether it adds light instead of covering what is behind.</summary>
    public bool IsGlowing { get; set; }

    protected override void Enabled() => World.View.Lines.Add(this);

    protected override void Disabled() => World.View.Lines.Remove(this);
}
