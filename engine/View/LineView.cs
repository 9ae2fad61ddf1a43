namespace Borvane.Engine;

/// <summary>A band through points that always turns its flat side to the camera: aim lines, tracers, beams.</summary>
public sealed class LineView : Component
{
    public List<Vector3> Points { get; } = [];

    /// <summary>Whether the points are the object's own or the world's.</summary>
    public bool IsLocal { get; set; }

    public bool IsClosed { get; set; }

    public float StartWidth { get; set; } = 0.1f;

    public float EndWidth { get; set; } = 0.1f;

    public Color StartColor { get; set; } = Color.White;

    public Color EndColor { get; set; } = Color.White;

    /// <summary>Adds light instead of covering what is behind.</summary>
    public bool IsGlowing { get; set; }

    protected override void Enabled() => World.View.Lines.Add(this);

    protected override void Disabled() => World.View.Lines.Remove(this);
}
