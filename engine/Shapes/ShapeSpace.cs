namespace Borvane.Engine;

/// <summary>
/// The shapes of a world, and what can be asked about them. Answers are about solid shapes only, where their objects stand
/// at this moment. No question allocates.
/// </summary>
public sealed class ShapeSpace
{
    /// <summary>No cast looks farther.</summary>
    public const float Farthest = 1000;

    private readonly ShapeGrid solids = new();
    private readonly ShapeGrid volumes = new();
    private readonly TriggerWatch triggers;
    private readonly CapsuleSlide slide;
    private readonly List<Shape> moved = [];

    internal ShapeSpace(Log log)
    {
        triggers = new TriggerWatch(volumes, Layers, log);
        slide = new CapsuleSlide(solids, volumes, Layers);
    }

    public LayerTable Layers { get; } = new();

    /// <summary>The first shape that a ray meets; one that holds its origin is passed over.</summary>
    /// <param name="ignored">Objects whose shapes, and those of all below them, are passed over.</param>
    public bool Raycast(
        Vector3 origin, Vector3 direction, float length, int mask, out ShapeHit hit, params ReadOnlySpan<SceneObject> ignored) =>
        Cast(origin, direction, 0, length, mask, out hit, ignored);

    /// <summary>The first shape that a flying sphere meets; one that it touches at the start is hit at distance 0.</summary>
    /// <inheritdoc cref="Raycast" path="/param"/>
    public bool SphereCast(
        Vector3 origin, Vector3 direction, float radius, float length, int mask, out ShapeHit hit, params ReadOnlySpan<SceneObject> ignored) =>
        Cast(origin, direction, radius, length, mask, out hit, ignored);

    /// <summary>
    /// All shapes that a flying sphere meets, nearest first and as many as there is room for. Those that it touches at the
    /// start come with the point (0, 0, 0).
    /// </summary>
    /// <inheritdoc cref="Raycast" path="/param"/>
    public int SphereCast(
        Vector3 origin, Vector3 direction, float radius, float length, int mask, Span<ShapeHit> hits, params ReadOnlySpan<SceneObject> ignored)
    {
        Settle();
        direction = direction.Unit();
        length = MathF.Min(length, Farthest);
        if (direction == Vector3.Zero)
            return 0;

        var end = origin + direction * length;
        var around = new Bounds(Vector3.Min(origin, end) - new Vector3(radius), Vector3.Max(origin, end) + new Vector3(radius));
        var count = 0;
        foreach (var slot in solids.Collect(around, mask))
        {
            ref readonly var form = ref solids.FormOf(slot);
            var distance = form.Cast(origin, direction, radius, length);
            if (distance > length || ShapeGrid.BelongsToAny(solids.ShapeAt(slot).Object, ignored))
                continue;

            var point = distance == 0 ? Vector3.Zero : form.ClosestPoint(origin + direction * distance);
            Insert(hits, ref count, new(solids.ShapeAt(slot), point, distance));
        }

        return count;
    }

    /// <summary>Adds every shape that reaches into a sphere to a list.</summary>
    /// <inheritdoc cref="Raycast" path="/param"/>
    public void Overlap(Vector3 center, float radius, int mask, List<Shape> into, params ReadOnlySpan<SceneObject> ignored)
    {
        Settle();
        solids.Overlap(center, radius, mask, into, ignored);
    }

    /// <summary>Tells components which shapes entered, stayed in and left their triggers. The tick loop does it once a tick.</summary>
    public void EvaluateTriggers()
    {
        Settle();
        triggers.Evaluate();
    }

    /// <summary>Adds the scenery whose bounds meet these to a list: what is solid and belongs to nobody who moves.</summary>
    internal void CollectScenery(Bounds bounds, int mask, List<Shape> into)
    {
        Settle();
        foreach (var slot in solids.Collect(bounds, mask))
        {
            if (solids.ShapeAt(slot).Object.GetInParents<CapsuleMover>() is null)
                into.Add(solids.ShapeAt(slot));
        }
    }

    internal void Add(Shape shape)
    {
        shape.Object.AddShape(shape);
        shape.Grid = shape.IsTrigger || shape.IsMover ? volumes : solids;
        shape.Slot = shape.Grid.Add(shape);
        triggers.Disturb(shape);
    }

    internal void Remove(Shape shape, bool objectGoes)
    {
        if (shape.Grid is not { } grid)
            return;

        shape.Object.RemoveShape(shape);
        triggers.Leave(shape, objectGoes);
        grid.Remove(shape.Slot);
        shape.Grid = null;
    }

    /// <summary>A mover that nobody meets any more has left every trigger.</summary>
    internal void NoteMeetable(CapsuleMover mover)
    {
        if (mover.CanBeMet)
            triggers.Disturb(mover);
        else
            triggers.Leave(mover, objectGoes: false);
    }

    internal void NoteMove(Shape shape)
    {
        shape.IsStale = true;
        moved.Add(shape);
    }

    /// <summary>Where a capsule gets to that wants to go somewhere.</summary>
    internal Vector3 Slide(CapsuleMover mover, Vector3 displacement)
    {
        Settle();
        return slide.Move(mover, displacement);
    }

    internal Vector3 GiveWay(CapsuleMover mover)
    {
        Settle();
        return slide.GiveWay(mover);
    }

    private bool Cast(
        Vector3 origin, Vector3 direction, float radius, float length, int mask, out ShapeHit hit, ReadOnlySpan<SceneObject> ignored)
    {
        hit = default;
        Settle();
        direction = direction.Unit();
        // Out where floats can't tell one cell from the next there is nothing, and no end to the way.
        if (direction == Vector3.Zero || !(origin.LengthSquared() < GroundCells.Farthest * GroundCells.Farthest))
            return false;

        var distance = MathF.Min(length, Farthest);
        if (solids.Cast(origin, direction, radius, ref distance, mask, ignored) is not { } shape)
            return false;

        var center = origin + direction * distance;
        hit = new(shape, radius == 0 ? center : solids.FormOf(shape.Slot).ClosestPoint(center), distance);
        return true;
    }

    /// <summary>Brings the grids up to date with what moved since the last question.</summary>
    private void Settle()
    {
        if (moved.Count == 0)
            return;

        foreach (var shape in moved)
        {
            shape.IsStale = false;
            if (shape.Grid is null)
                continue;

            shape.Grid.Refresh(shape.Slot);
            triggers.Disturb(shape);
        }

        moved.Clear();
    }

    private static void Insert(Span<ShapeHit> hits, ref int count, ShapeHit hit)
    {
        var place = count;
        while (place > 0 && hits[place - 1].Distance > hit.Distance)
            place--;

        if (place == hits.Length)
            return;

        count = Math.Min(count + 1, hits.Length);
        hits[place..(count - 1)].CopyTo(hits[(place + 1)..]);
        hits[place] = hit;
    }
}
