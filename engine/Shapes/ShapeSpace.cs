namespace Borvane.Engine;

/// <summary>
/// The shapes of a world, and queries about them. Queries find solid shapes only, at the current places of their objects, and
/// allocate no memory.
/// </summary>
public sealed class ShapeSpace
{
    /// <summary>The greatest length of a cast, in metres.</summary>
    public const float Farthest = 1000;

    private readonly ShapeGrid solids = new();
    private readonly ShapeGrid volumes = new();
    private readonly TriggerWatch triggers;
    private readonly CapsuleSlide slide;
    private readonly List<Shape> moved = [];
    private readonly List<CapsuleMover> movers = [];

    internal ShapeSpace(Log log)
    {
        triggers = new TriggerWatch(volumes, Layers, log);
        slide = new CapsuleSlide(solids, volumes, Layers);
    }

    public LayerTable Layers { get; } = new();

    /// <summary>Finds the first shape that a ray hits. Shapes that contain its origin are ignored.</summary>
    /// <param name="ignored">Objects whose shapes are ignored, including those of all objects below them.</param>
    public bool Raycast(
        Vector3 origin, Vector3 direction, float length, int mask, out ShapeHit hit, params ReadOnlySpan<SceneObject> ignored) =>
        Cast(origin, direction, 0, length, mask, out hit, ignored);

    /// <summary>Finds the first shape that a moving sphere hits. One that it touches at the start is hit at distance 0.</summary>
    /// <inheritdoc cref="Raycast" path="/param"/>
    public bool SphereCast(
        Vector3 origin, Vector3 direction, float radius, float length, int mask, out ShapeHit hit, params ReadOnlySpan<SceneObject> ignored) =>
        Cast(origin, direction, radius, length, mask, out hit, ignored);

    /// <summary>
    /// Finds all shapes that a moving sphere hits, nearest first, as many as there is room for. Those that it touches at the
    /// start are returned with the point (0, 0, 0).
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

    /// <summary>
    /// Tells components which shapes entered, stayed in and left their triggers. The tick loop does it once a tick.
    /// </summary>
    public void EvaluateTriggers()
    {
        Settle();
        triggers.Evaluate();
    }

    /// <summary>Adds the scenery whose bounds intersect these to a list: all solid shapes that don't belong to a mover.</summary>
    internal void CollectScenery(Bounds bounds, int mask, List<Shape> into)
    {
        Settle();
        foreach (var slot in solids.Collect(bounds, mask))
        {
            if (!solids.ShapeAt(slot).BelongsToMover)
                into.Add(solids.ShapeAt(slot));
        }
    }

    internal void Add(Shape shape)
    {
        shape.Object.AddShape(shape);
        shape.BelongsToMover = shape.Object.GetInParents<CapsuleMover>() is not null;
        shape.Grid = shape.IsTrigger || shape.IsMover ? volumes : solids;
        shape.Slot = shape.Grid.Add(shape);
        if (shape is CapsuleMover mover)
            movers.Add(mover);

        triggers.Disturb(shape);
    }

    internal void Remove(Shape shape, bool objectGoes)
    {
        if (shape.Grid is not { } grid)
            return;

        shape.Object.RemoveShape(shape);
        triggers.Leave(shape, objectGoes);
        grid.Remove(shape.Slot);
        if (shape is CapsuleMover mover)
            movers.Remove(mover);

        shape.Grid = null;
    }

    /// <summary>Updates the triggers. A mover that can't be met any more leaves all of them.</summary>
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

    /// <summary>Returns the position that a capsule reaches when it tries to move.</summary>
    internal Vector3 Slide(CapsuleMover mover, Vector3 displacement)
    {
        Settle();
        return slide.Move(mover, displacement);
    }

    internal Vector3 GiveWay(CapsuleMover mover)
    {
        Settle();
        return slide.GiveWay(mover, movers);
    }

    private bool Cast(
        Vector3 origin, Vector3 direction, float radius, float length, int mask, out ShapeHit hit, ReadOnlySpan<SceneObject> ignored)
    {
        hit = default;
        Settle();
        direction = direction.Unit();
        // So far out, floats can't distinguish neighbouring cells, and the search would never end. There is nothing there anyway.
        if (direction == Vector3.Zero || !(origin.LengthSquared() < GroundCells.Farthest * GroundCells.Farthest))
            return false;

        var distance = MathF.Min(length, Farthest);
        if (solids.Cast(origin, direction, radius, ref distance, mask, ignored) is not { } shape)
            return false;

        var center = origin + direction * distance;
        hit = new(shape, radius == 0 ? center : solids.FormOf(shape.Slot).ClosestPoint(center), distance);
        return true;
    }

    /// <summary>Updates the grids with everything that has moved since the last query.</summary>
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
