namespace Borvane.Engine;

/// <summary>
/// Moves a capsule over flat ground. Seen from above it is a circle among outlines: each stretch of its way ends exactly where it
/// first touches one, and the next stretch runs along that.
/// </summary>
internal sealed class CapsuleSlide(ShapeGrid solids, ShapeGrid volumes, LayerTable layers)
{
    /// <summary>The distance that is kept from obstacles, so that rounding never puts a mover inside one.</summary>
    private const float Skin = 0.002f;

    /// <summary>Obstacles that are lower than this above its feet don't stop a mover.</summary>
    public const float Threshold = 0.02f;

    /// <summary>The share of an overlap that one step aside removes, and the longest such step in metres.</summary>
    private const float AsideShare = 0.1f;
    private const float MostAside = 0.03f;

    private const int MostStretches = 8;
    private RoundedBox[] outlines = new RoundedBox[32];
    private int count;

    public Vector3 Move(CapsuleMover mover, Vector3 displacement)
    {
        var start = mover.Object.Position;
        var height = MathF.Max(start.Y + displacement.Y, MathF.Min(start.Y, mover.Ground));
        var wish = displacement with { Y = 0 };
        if (!(wish.LengthSquared() < 1e8f))
            return start;

        var form = mover.Measure();
        var distance = form.Radius + Skin;
        var middle = form.Center with { Y = 0 };
        FindOutlines(mover, form.Bounds, wish);
        var place = Slide(GetOut(middle, distance), wish, distance);
        return new(start.X + place.X - middle.X, height, start.Z + place.Z - middle.Z);
    }

    /// <summary>
    /// A small step away from all movers that a mover overlaps. A world has so few movers that comparing with each of them is faster
    /// than searching the grid.
    /// </summary>
    public Vector3 GiveWay(CapsuleMover mover, List<CapsuleMover> movers)
    {
        var form = mover.Measure();
        var aside = Vector3.Zero;
        foreach (var other in movers)
        {
            ref readonly var met = ref volumes.FormOf(other.Slot);
            var away = (form.Center - met.Center).Flat();
            var distance = form.Radius + met.Radius;
            if (away.LengthSquared() >= distance * distance
                || other == mover
                || !other.CanBeMet
                || !layers.Meets(mover.Layer, other.Layer)
                || !form.Bounds.Intersects(met.Bounds))
                continue;

            // Movers at exactly the same place are separated too.
            var direction = away.Unit();
            if (direction == Vector3.Zero)
                direction = mover.Slot < other.Slot ? Vector3.UnitX : -Vector3.UnitX;

            aside += direction * (distance - away.Length());
        }

        // The step is limited, so that even a crowd can't stop a mover.
        return Vector3.Zero.MoveTowards(aside * AsideShare, MostAside);
    }

    private Vector3 Slide(Vector3 place, Vector3 wish, float distance)
    {
        var left = wish;
        for (var stretch = 0; stretch < MostStretches; stretch++)
        {
            var length = left.Length();
            if (length < 1e-6f)
                break;

            var direction = left / length;
            var free = FirstContact(place, direction, distance, length, out var normal);
            place += direction * free;
            if (normal == Vector3.Zero)
                break;

            left = direction * (length - free);
            left -= normal * Vector3.Dot(left, normal);
            // In a corner the obstacles would send it back and forth.
            if (Vector3.Dot(left, wish) <= 0)
                break;
        }

        return place;
    }

    private float FirstContact(Vector3 place, Vector3 direction, float distance, float length, out Vector3 normal)
    {
        normal = Vector3.Zero;
        for (var i = 0; i < count; i++)
        {
            ref readonly var outline = ref outlines[i];
            var free = outline.Cast(place, direction, distance, length);
            if (free > length)
                continue;

            // An obstacle that it touches at the start stops it only on the way in. So it can get out if it was placed inside.
            var at = place + direction * free;
            var away = outline.Away(at);
            if (Vector3.Dot(away, direction) > -1e-5f)
                continue;

            length = free;
            normal = away;
        }

        return length;
    }

    /// <summary>Moves a mover out of the obstacles in which it was placed.</summary>
    private Vector3 GetOut(Vector3 place, float distance)
    {
        for (var attempt = 0; attempt < MostStretches; attempt++)
        {
            var isOut = true;
            for (var i = 0; i < count; i++)
            {
                var way = outlines[i].WayOut(place, distance - Skin / 4);
                if (way == Vector3.Zero)
                    continue;

                place += way;
                isOut = false;
            }

            if (isOut)
                break;
        }

        return place;
    }

    private void FindOutlines(CapsuleMover mover, Bounds body, Vector3 wish)
    {
        // Obstacles may deflect it to any side.
        var reach = wish.Length() + Skin;
        var room = new Vector3(reach, -Threshold, reach);
        var around = new Bounds(body.Min - room, body.Max + room);
        var mask = layers.MaskOf(mover.Layer);
        count = 0;
        foreach (var slot in solids.Collect(around, mask))
        {
            if (!solids.ShapeAt(slot).BelongsToMover)
                Add(solids.FormOf(slot));
        }
    }

    private void Add(in RoundedBox form)
    {
        if (count == outlines.Length)
            Array.Resize(ref outlines, count * 2);

        outlines[count++] = form.Footprint();
    }
}
