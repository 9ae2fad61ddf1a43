namespace Borvane.Engine;

/// <summary>A ribbon of light behind a moving object, from where it was a moment ago to where it is.</summary>
public sealed class TrailView : Component
{
    private readonly Queue<(Vector3 Place, double Time)> way = new();
    private readonly LineView line = new() { IsGlowing = true, StartWidth = 0.01f };

    /// <summary>Seconds for which a point of the trail stays visible.</summary>
    public float Seconds { get; init; } = 0.2f;

    public required float Width { get; init; }

    public required Color Color { get; init; }

    /// <summary>While off, nothing is added: the trail shortens until it is gone.</summary>
    public bool IsEmitting { get; set; } = true;

    protected override void Created()
    {
        line.EndWidth = Width;
        line.EndColor = Color;
        line.StartColor = Color.WithOpacity(0);
        Object.Add(line);
    }

    protected override void LateUpdate()
    {
        var now = World.Clock.Time;
        while (way.TryPeek(out var oldest) && now - oldest.Time > Seconds)
            way.Dequeue();

        if (IsEmitting)
            way.Enqueue((Position, now));

        line.Points.Clear();
        foreach (var (place, _) in way)
            line.Points.Add(place);
    }

    protected override void Disabled()
    {
        way.Clear();
        line.Points.Clear();
    }
}
