using Borvane.Engine;

namespace Borvane.Tests.Engine;

public sealed class ShapeQueryTests : IDisposable
{
    private const int Scenery = 11;
    private const int Characters = 9;
    private readonly World world = new();

    private ShapeSpace Shapes => world.Shapes;

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData("a wall ahead", -5, 0, 0, 1, 0, 0, 0f, 4f)]
    [InlineData("a wall ahead of a sphere", -5, 0, 0, 1, 0, 0, 0.5f, 3.5f)]
    [InlineData("a wall behind", -5, 0, 0, -1, 0, 0, 0f, null)]
    [InlineData("no direction", -5, 0, 0, 0, 0, 0, 0f, null)]
    [InlineData("a direction of any length", -5, 0, 0, 7, 0, 0, 0f, 4f)]
    [InlineData("straight down", 0, 5, 0, 0, -1, 0, 0f, 4f)]
    [InlineData("too far away", -12, 0, 0, 1, 0, 0, 0f, null)]
    [InlineData("just within reach", -11, 0, 0, 1, 0, 0, 0f, 10f)]
    [InlineData("a ray from inside", 0.5, 0, 0, 1, 0, 0, 0f, null)]
    [InlineData("a sphere from inside", 0.5, 0, 0, 1, 0, 0, 0.1f, 0f)]
    [InlineData("a sphere that touches at the start", -1.2, 0, 0, 1, 0, 0, 0.5f, 0f)]
    [InlineData("a sphere past the rounded corner", -5, 0, 1.45, 1, 0, 0, 0.5f, 3.7821f)]
    [InlineData("from beyond the end of the world", 1e10, 0, 1e10, 1, 0, 0, 0f, null)]
    [InlineData("a sphere just beside", -5, 0, 1.51, 1, 0, 0, 0.5f, null)]
    public void A_cast_hits_the_expected_shape(string what, double x, double y, double z, float dx, float dy, float dz, float radius, float? distance)
    {
        Box(Vector3.Zero, new(2));
        var origin = new Vector3((float)x, (float)y, (float)z);

        var found = radius == 0
            ? Shapes.Raycast(origin, new(dx, dy, dz), 10, -1, out var hit)
            : Shapes.SphereCast(origin, new(dx, dy, dz), radius, 10, -1, out hit);

        Assert.True(distance is null != found, what);
        Assert.Equal(distance ?? 0, hit.Distance, 0.001f);
    }

    [Fact]
    public void Queries_skip_triggers_movers_other_layers_and_ignored_objects()
    {
        var shooter = Place("shooter", new(1, 0, 0), Characters);
        shooter.AddChild("hat").Add(new SphereShape());
        shooter.Add(new CapsuleMover());
        Place("bush", new(2, 0, 0), Scenery).Add(new SphereShape { IsTrigger = true });
        Place("runner", new(3, 0, 0), Characters).Add(new CapsuleMover());
        Place("friend", new(4, 0, 0), Characters).Add(new SphereShape());
        var evader = Place("evader", new(5, 0, 0), Characters);
        evader.Add(new SphereShape());
        var wall = Box(new(8, 0, 0), new(1, 4, 4));

        Assert.True(Shapes.SphereCast(Vector3.Zero, Vector3.UnitX, 0.1f, 20, 1 << Scenery, out var hit));
        Assert.Same(wall, hit.Shape);

        Assert.True(Shapes.Raycast(Vector3.Zero, Vector3.UnitX, 20, -1, out hit, shooter));
        Assert.Equal("friend", hit.Shape.Object.Name);

        var found = new List<Shape>();
        Shapes.Overlap(new(4.5f, 0, 0), 0.2f, 1 << Characters, found, evader);
        Assert.Equal(["friend"], found.Select(shape => shape.Object.Name));
    }

    [Fact]
    public void Hits_are_sorted_by_distance_and_have_no_point_if_they_overlap_the_start()
    {
        foreach (var x in new[] { 6, 0, 9, 3 })
            Place($"at {x}", new(x, 1, 0), Characters).Add(new SphereShape());

        var hits = new ShapeHit[3];
        var count = Shapes.SphereCast(new(0, 1, 0), Vector3.UnitX, 0.25f, 20, -1, hits);

        Assert.Equal(3, count);
        Assert.Equal(["at 0", "at 3", "at 6"], hits.Select(hit => hit.Shape.Object.Name));
        Assert.Equal((Vector3.Zero, 0f), (hits[0].Point, hits[0].Distance));
        Assert.Equal(2.25f, hits[1].Distance, 0.001f);
        Assert.Equal(2.5f, hits[1].Point.X, 0.001f);
    }

    [Fact]
    public void A_query_uses_the_current_positions_of_all_objects()
    {
        var cart = Place("cart", new(100, 0, 100), Scenery);
        var sphere = cart.AddChild("load").Add(new SphereShape { Radius = 1 });
        bool Hits() => Shapes.Raycast(new(0, 0, -5), Vector3.UnitZ, 10, 1 << Scenery, out _);

        Assert.False(Hits());
        cart.Position = Vector3.Zero;
        Assert.True(Hits());
        sphere.Center = new(0, 3, 0);
        Assert.False(Hits());
        sphere.Radius = 4;
        Assert.True(Hits());
        sphere.Object.Layer = Characters;
        Assert.False(Hits());
        sphere.Object.Layer = Scenery;
        world.Run(() => cart.IsActive = false);
        Assert.False(Hits());
        world.Run(() => cart.IsActive = true);
        Assert.True(Hits());
        var body = world.Run(() => cart.Add(new RigidBody()));
        world.Run(() => body.DetectsCollisions = false);
        Assert.False(Hits());
        world.Run(() => body.DetectsCollisions = true);
        Assert.True(Hits());
        world.Run(cart.Destroy);
        world.Step(0.1);
        Assert.False(Hits());
    }

    [Fact]
    public void Casts_and_overlaps_agree_with_a_brute_force_search()
    {
        var random = new RandomSource(7);
        var shapes = new List<Shape>();
        for (var i = 0; i < 300; i++)
            shapes.Add(RandomShape(random));

        // One shape that covers all cells, and one that reaches far beyond the grid.
        shapes.Add(Box(new(0, -30, 0), new(900, 50, 900)));
        shapes.Add(Box(new(300, 0, 0), new(2, 400, 90)));
        var found = new List<Shape>();
        for (var i = 0; i < 800; i++)
        {
            var origin = PointIn(random, 30);
            var direction = PointIn(random, 1).Unit();
            var radius = i % 3 == 0 ? 0 : random.Range(0.05f, 1.5f);
            var length = i % 7 == 0 ? 500 : random.Range(0.1f, 30f);

            var early = shapes.Min(shape => March(shape, origin, direction, radius, length, 1e-3f));
            var late = shapes.Min(shape => March(shape, origin, direction, radius, length, 2e-4f));
            var hits = radius == 0
                ? Shapes.Raycast(origin, direction, length, -1, out var hit)
                : Shapes.SphereCast(origin, direction, radius, length, -1, out hit);
            // If the two differ by more than 1 cm, the ray only grazes the shape, and rounding decides.
            if (early == late || late - early < 0.01f)
                Assert.Equal(late, hits ? hit.Distance : float.PositiveInfinity, 0.01f);

            found.Clear();
            Shapes.Overlap(origin, radius, -1, found);
            foreach (var shape in shapes)
            {
                var gap = Gap(shape, origin) - radius;
                if (MathF.Abs(gap) > 1e-3f)
                    Assert.Equal(gap < 0, found.Contains(shape));
            }
        }
    }

    [Fact]
    public void Queries_allocate_nothing()
    {
        var random = new RandomSource(3);
        for (var i = 0; i < 300; i++)
            RandomShape(random);

        var runner = Place("runner", Vector3.Zero, Characters);
        runner.Add(new SphereShape());
        var hits = new ShapeHit[10];
        var found = new List<Shape>(400);
        void RunQueries()
        {
            runner.Position = PointIn(random, 30);
            Shapes.Raycast(PointIn(random, 30), PointIn(random, 1), 20, -1, out _, runner);
            Shapes.SphereCast(PointIn(random, 30), PointIn(random, 1), 0.3f, 20, -1, out _, runner);
            Shapes.SphereCast(PointIn(random, 30), PointIn(random, 1), 0.3f, 3, -1, hits, runner);
            found.Clear();
            Shapes.Overlap(PointIn(random, 30), 5, -1, found);
        }

        for (var i = 0; i < 500; i++)
            RunQueries();

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 500; i++)
            RunQueries();

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    private static Vector3 PointIn(RandomSource random, float size) =>
        new(random.Range(-size, size), random.Range(-size, size), random.Range(-size, size));

    /// <summary>Finds the distance to a shape by ray marching.</summary>
    private static float March(Shape shape, Vector3 origin, Vector3 direction, float radius, float length, float touch)
    {
        if (Gap(shape, origin) <= radius)
            return radius == 0 ? float.PositiveInfinity : 0;

        for (var distance = 0.0; distance <= length;)
        {
            var gap = Gap(shape, origin + direction * (float)distance) - radius;
            if (gap < touch)
                return (float)distance;

            distance += gap;
        }

        return float.PositiveInfinity;
    }

    /// <summary>Computes the distance from a point to a shape from its definition.</summary>
    private static float Gap(Shape shape, Vector3 point)
    {
        var local = shape.Object.ToLocal(point) - shape.Center;
        switch (shape)
        {
            case BoxShape box:
                return (local - Vector3.Clamp(local, -box.Size / 2, box.Size / 2)).Length();
            case SphereShape sphere:
                return MathF.Max(0, local.Length() - sphere.Radius);
            default:
                var capsule = (CapsuleShape)shape;
                var line = capsule.Height / 2 - capsule.Radius;
                return MathF.Max(0, Vector3.Distance(local, new(0, Math.Clamp(local.Y, -line, line), 0)) - capsule.Radius);
        }
    }

    private Shape RandomShape(RandomSource random)
    {
        var placed = Place("shape", PointIn(random, 30), random.Range(0, 32));
        placed.Rotation = Rotations.FromEuler(PointIn(random, 180));
        return random.Range(0, 3) switch
        {
            0 => placed.Add(new BoxShape { Size = PointIn(random, 4) + new Vector3(4.2f), Center = PointIn(random, 1) }),
            1 => placed.Add(new SphereShape { Radius = random.Range(0.1f, 3f), Center = PointIn(random, 1) }),
            _ => placed.Add(new CapsuleShape { Radius = random.Range(0.1f, 1f), Height = random.Range(2f, 6f), Center = PointIn(random, 1) }),
        };
    }

    private BoxShape Box(Vector3 position, Vector3 size) => Place("box", position, Scenery).Add(new BoxShape { Size = size });

    private SceneObject Place(string name, Vector3 position, int layer) =>
        world.Run(() => world.Place(new SceneObject(name) { Position = position, Layer = layer }));
}
