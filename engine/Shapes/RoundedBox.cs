namespace Borvane.Engine;

/// <summary>
/// The geometry of every shape: a core box at any angle, and everything within a radius of it. A core without size is a sphere,
/// and a line is a capsule, so all of them share one cast and one distance function. Casting a sphere is casting a point against
/// a box with a larger radius.
/// </summary>
internal readonly struct RoundedBox
{
    /// <summary>Closer than this counts as touching.</summary>
    public const float Touch = 1e-4f;

    private const int MostSteps = 24;
    private readonly Vector3 right;
    private readonly Vector3 up;
    private readonly Vector3 forward;

    public RoundedBox(Vector3 center, Vector3 halfSize, Quaternion rotation, float radius)
    {
        Center = center;
        HalfSize = halfSize;
        Radius = radius;
        // The world's axes in the box's space.
        var inverse = Quaternion.Conjugate(rotation);
        right = Vector3.Transform(Vector3.UnitX, inverse);
        up = Vector3.Transform(Vector3.UnitY, inverse);
        forward = Vector3.Transform(Vector3.UnitZ, inverse);
    }

    private RoundedBox(Vector3 center, Vector3 halfSize, Vector3 across, Vector3 ahead, float radius)
    {
        Center = center;
        HalfSize = halfSize;
        Radius = radius;
        right = new(across.X, 0, ahead.X);
        up = Vector3.UnitY;
        forward = new(across.Z, 0, ahead.Z);
    }

    public Vector3 Center { get; }

    public Vector3 HalfSize { get; }

    public float Radius { get; }

    public Bounds Bounds => Bounds.Around(Center, Reach() + new Vector3(Radius));

    /// <summary>
    /// Returns how far a sphere moves until it touches the body: 0 if it does at the start, infinity if it never does.
    /// </summary>
    public float Cast(Vector3 origin, Vector3 direction, float radius, float length)
    {
        var from = ToLocal(origin - Center);
        var along = ToLocal(direction);
        var reach = Radius + radius;
        var outer = HalfSize + new Vector3(reach);

        // The tiny number that is added changes only zeros, and avoids 0 / 0.
        var inverse = Vector3.One / (along + new Vector3(1e-20f));
        var one = (-outer - from) * inverse;
        var other = (outer - from) * inverse;
        var entries = Vector3.MinNative(one, other);
        var exits = Vector3.MaxNative(one, other);
        var distance = float.MaxNative(float.MaxNative(entries.X, entries.Y), float.MaxNative(entries.Z, 0));
        var last = float.MinNative(float.MinNative(exits.X, exits.Y), float.MinNative(exits.Z, length));
        if (distance > last)
            return float.PositiveInfinity;

        if (reach == 0)
            return distance;

        // The distance to a convex body is a convex function along a line, so Newton's method approaches the first contact and
        // never passes it.
        for (var step = 0; step < MostSteps; step++)
        {
            var point = from + along * distance;
            var outside = point - Vector3.ClampNative(point, -HalfSize, HalfSize);
            var away = outside.Length();
            if (away - reach <= Touch)
                return distance;

            var closing = -Vector3.Dot(along, outside);
            if (closing <= 0)
                return float.PositiveInfinity;

            distance += (away - reach) * away / closing;
            if (distance > last)
                return float.PositiveInfinity;
        }

        return distance;
    }

    public bool Touches(Vector3 point, float radius)
    {
        var local = ToLocal(point - Center);
        var reach = Radius + radius;
        return Vector3.DistanceSquared(local, Vector3.ClampNative(local, -HalfSize, HalfSize)) <= reach * reach;
    }

    /// <summary>Whether two bodies touch or overlap.</summary>
    public bool Touches(in RoundedBox other)
    {
        var reach = Radius + other.Radius + Touch;
        var mine = ClosestInCore(other.Center);
        for (var step = 0; step < MostSteps; step++)
        {
            var theirs = other.ClosestInCore(mine);
            mine = ClosestInCore(theirs);
            var between = theirs - mine;
            var distance = between.Length();
            if (distance <= reach)
                return true;

            // A plane between them proves that they are apart, long before the closest points are found.
            var normal = between / distance;
            if (Vector3.Dot(other.Center - Center, normal) - ReachAlong(normal) - other.ReachAlong(normal) > reach)
                return false;
        }

        // No such plane was found, so they overlap slightly.
        return true;
    }

    /// <summary>Returns the point of the body that is closest to a point, which is the point itself if it is inside.</summary>
    public Vector3 ClosestPoint(Vector3 point)
    {
        var core = ClosestInCore(point);
        var distance = Vector3.Distance(core, point);
        return distance <= Radius ? point : core + (point - core) * (Radius / distance);
    }

    /// <summary>The direction from the core to a point, or zero inside it.</summary>
    public Vector3 Away(Vector3 point) => (point - ClosestInCore(point)).Unit();

    /// <summary>Returns the shortest move that takes a point to a distance from the body; zero if it is that far away already.</summary>
    public Vector3 WayOut(Vector3 point, float distance)
    {
        var reach = Radius + distance;
        var local = ToLocal(point - Center);
        var outside = local - Vector3.ClampNative(local, -HalfSize, HalfSize);
        var away = outside.Length();
        if (away >= reach)
            return Vector3.Zero;

        if (away > 1e-6f)
            return ToWorld(outside * ((reach - away) / away));

        var room = HalfSize - Vector3.Abs(local);
        var isNearestX = room.X <= room.Z;
        return ToWorld(isNearestX
            ? new(MathF.CopySign(room.X + reach, local.X), 0, 0)
            : new(0, 0, MathF.CopySign(room.Z + reach, local.Z)));
    }

    /// <summary>
    /// Returns its outline on the ground as a body of endless height: what a walking character has to go around.
    /// </summary>
    public RoundedBox Footprint()
    {
        const float endless = 1e5f;
        var x = ToWorld(new(HalfSize.X, 0, 0));
        var y = ToWorld(new(0, HalfSize.Y, 0));
        var z = ToWorld(new(0, 0, HalfSize.Z));
        var longest = x.Flat().LengthSquared() >= z.Flat().LengthSquared() ? x : z;
        longest = y.Flat().LengthSquared() > longest.Flat().LengthSquared() ? y : longest;

        // Upright boxes keep their outline; a tilted one gets the rectangle around it.
        var length = longest.Flat().Length();
        var ahead = length < 1e-6f ? Vector3.UnitZ : longest.Flat() / length;
        var across = new Vector3(ahead.Z, 0, -ahead.X);
        return new(Center.Flat(), new(ReachAlong(across), endless, ReachAlong(ahead)), across, ahead, Radius);
    }

    public Vector3 ToWorld(Vector3 local) =>
        new(Vector3.Dot(right, local), Vector3.Dot(up, local), Vector3.Dot(forward, local));

    private Vector3 ToLocal(Vector3 vector) => right * vector.X + up * vector.Y + forward * vector.Z;

    private Vector3 ClosestInCore(Vector3 point) =>
        Center + ToWorld(Vector3.ClampNative(ToLocal(point - Center), -HalfSize, HalfSize));

    private Vector3 Reach() =>
        new(Vector3.Dot(Vector3.Abs(right), HalfSize), Vector3.Dot(Vector3.Abs(up), HalfSize), Vector3.Dot(Vector3.Abs(forward), HalfSize));

    private float ReachAlong(Vector3 direction) => Vector3.Dot(Vector3.Abs(ToLocal(direction)), HalfSize);
}
