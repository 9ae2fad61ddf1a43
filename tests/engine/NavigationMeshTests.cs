using Borvane.Engine;

namespace Borvane.Tests.Engine;

public sealed class NavigationMeshTests : IDisposable
{
    private const float Radius = 0.5f;
    private const int Scenery = 11;
    private readonly World world = new();
    private readonly List<Vector3> path = [];

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_path_is_straight_or_leads_closely_around_a_wall()
    {
        Wall(new(0, 0, 0), new(0.2f, 2, 10), 0);
        var mesh = Build(20);

        Assert.True(mesh.FindPath(new(-5, 0, -3), new(-5, 0, 8), path));
        Assert.Equal([new(-5, 0, -3), new(-5, 0, 8)], path);

        Assert.True(mesh.FindPath(new(-5, 0, 1), new(5, 0, 1), path));
        Assert.Equal([new(-5, 0, 1), new(-0.6f, 0, 5.5f), new(0.6f, 0, 5.5f), new(5, 0, 1)], path, (one, other) => Vector3.Distance(one, other) < 0.02f);
    }

    [Fact]
    public void Only_collisions_at_ground_level_are_obstacles()
    {
        Wall(new(0, 3, 0), new(30, 1, 2), 0);
        Wall(new(0, -0.5f, 0), new(50, 1, 50), 0);
        Place("runner", Vector3.Zero).Add(new CapsuleMover());
        Place("bush", Vector3.Zero).Add(new SphereShape { IsTrigger = true, Radius = 3 });

        Assert.True(Build(20).FindPath(new(0, 0, -5), new(0, 0, 5), path));
        Assert.Equal(2, path.Count);
    }

    [Theory]
    [InlineData("on the mesh", 5, 5, 1f, 5f, 5f)]
    [InlineData("in a wall", 0.7, 1, 1f, 1.5f, 1f)]
    [InlineData("in a wall, not near enough", 0.7, 1, 0.5f, null, null)]
    [InlineData("in a closed room", 7, -6.5, 5f, 7f, -3f)]
    [InlineData("off the map", 70, 5, 5f, null, null)]
    [InlineData("far off the map", 70, 5, float.PositiveInfinity, 20f, 5f)]
    public void The_nearest_point_can_be_reached_by_a_path(string what, double x, double z, float distance, float? nearestX, float? nearestZ)
    {
        Wall(new(0, 0, 0), new(2, 2, 10), 0);
        for (var i = 0; i < 4; i++)
            Wall(new Vector3(7, 0, -7) + Vector3.Transform(new(0, 0, 3), Rotations.FromEuler(new(0, i * 90, 0))), new(7, 2, 1), i * 90);

        var found = Build(20).NearestPoint(new((float)x, 0, (float)z), distance, out var nearest);

        Assert.True(found == nearestX.HasValue, what);
        if (found)
            Assert.True(Vector3.Distance(new(nearestX!.Value, 0, nearestZ!.Value), nearest) < 0.02f, $"{what}: {nearest}");
    }

    [Fact]
    public void Paths_keep_their_distance_from_walls_and_are_as_short_as_possible()
    {
        for (var map = 0; map < 12; map++)
        {
            var random = new RandomSource(map);
            var walls = Enumerable.Range(0, 8 + map * 3).Select(_ => Wall(
                new(random.Range(-12f, 12f), 0, random.Range(-12f, 12f)),
                new(random.Range(0.2f, 6f), 2, random.Range(0.2f, 1.5f)),
                random.Range(0, 3) == 0 ? random.Range(0, 4) * 90 : random.Range(0f, 360f))).ToArray();
            var mesh = Build(14);
            var slow = new SlowSearch(walls, Radius, 14);
            for (var i = 0; i < 20; i++)
            {
                Assert.True(mesh.NearestPoint(new(random.Range(-14f, 14f), 0, random.Range(-14f, 14f)), 100, out var from));
                Assert.True(mesh.NearestPoint(new(random.Range(-14f, 14f), 0, random.Range(-14f, 14f)), 100, out var to));

                Assert.True(mesh.FindPath(from, to, path), $"no path on map {map} from {from} to {to}");
                Assert.True(Vector3.Distance(from, path[0]) < 0.01f && Vector3.Distance(to, path[^1]) < 0.01f);
                var length = 0f;
                for (var corner = 1; corner < path.Count; corner++)
                {
                    var (last, next) = (path[corner - 1], path[corner]);
                    Assert.True(slow.IsClear(last, next, 0.03f), $"map {map}: through a wall between {last} and {next}");
                    length += Vector3.Distance(last, next);
                }

                var shortest = slow.Shortest(from, to);
                Assert.True(length <= shortest * 1.002f + 0.05f, $"map {map}: {length} m instead of {shortest} m from {from} to {to}");
            }

            foreach (var wall in walls)
                world.Run(wall.Destroy);

            world.Step(0.1);
        }
    }

    [Fact]
    public void Adjacent_crossing_and_overlapping_walls_give_a_complete_mesh()
    {
        // These seeds give maps that are hard to triangulate.
        for (var map = 730; map < 765; map++)
        {
            var random = new RandomSource(map);
            var walls = new List<SceneObject>();
            for (var left = random.Range(5, 250); left > 0; left--)
                walls.Add(WallOnGrid(random));

            var mesh = NavigationMesh.Build(world.Shapes, Bounds.Around(Vector3.Zero, new(16)), random.Range(0.2f, 0.5f), 1.8f, -1);
            for (var i = 0; i < 10; i++)
            {
                var (from, to) = (new Vector3(random.Range(-17f, 17f), 0, 0), new Vector3(random.Range(-17f, 17f), 0, 9));
                Assert.True(!mesh.NearestPoint(from, 100, out _) || mesh.FindPath(from, to, path), $"map {map}: no path from {from} to {to}");
            }

            foreach (var wall in walls)
                world.Run(wall.Destroy);

            world.Step(0.1);
        }
    }

    private SceneObject WallOnGrid(RandomSource random)
    {
        var yaw = random.Range(0, 5) switch
        {
            0 => 0,
            1 => 90,
            2 => random.Range(-1f, 1f),
            3 => 45 + random.Range(0, 2) * 0.05f,
            _ => random.Range(0, 24) * 15f,
        };
        var position = new Vector3(random.Range(-30, 31) * 0.5f, 1, random.Range(-30, 31) * 0.5f);
        if (random.Range(0, 4) == 0)
            position += new Vector3(random.Range(-0.02f, 0.02f), 0, random.Range(-0.02f, 0.02f));

        var wall = Place("wall", position);
        wall.Rotation = Rotations.FromEuler(new(random.Range(0, 10) == 0 ? random.Range(0f, 90f) : 0, yaw, 0));
        if (random.Range(0, 5) == 0)
            wall.Add(new CapsuleShape { Radius = 0.3f, Height = 2 });
        else
            wall.Add(new BoxShape { Size = new(random.Range(1, 16) * 0.5f, 2, random.Range(1, 4) * 0.2f) });

        return wall;
    }

    private NavigationMesh Build(float halfSize) =>
        NavigationMesh.Build(world.Shapes, Bounds.Around(Vector3.Zero, new(halfSize)), Radius, 1.8f, 1 << Scenery);

    private SceneObject Wall(Vector3 position, Vector3 size, float yaw)
    {
        var wall = Place("wall", position);
        wall.Rotation = Rotations.FromEuler(new(0, yaw, 0));
        wall.Add(new BoxShape { Size = size });
        return wall;
    }

    private SceneObject Place(string name, Vector3 position) =>
        world.Run(() => world.Place(new SceneObject(name) { Position = position, Layer = Scenery }));

    /// <summary>A brute-force search through all connections between the corners of walls.</summary>
    private sealed class SlowSearch
    {
        private readonly SceneObject[] walls;
        private readonly float radius;
        private readonly float halfSize;
        private readonly Vector3[] corners;

        public SlowSearch(SceneObject[] walls, float radius, float halfSize)
        {
            this.walls = walls;
            this.radius = radius;
            this.halfSize = halfSize;
            corners = [.. walls.SelectMany(wall => new[] { (1, 1), (1, -1), (-1, 1), (-1, -1) }.Select(sign =>
            {
                var half = Half(wall) + new Vector3(0.002f);
                return wall.Position + Vector3.Transform(new(half.X * sign.Item1, 0, half.Z * sign.Item2), wall.Rotation);
            })).Where(corner => IsClear(corner, corner, 0))];
        }

        public bool IsClear(Vector3 from, Vector3 to, float tolerance)
        {
            if (MathF.Max(MathF.Max(MathF.Abs(from.X), MathF.Abs(from.Z)), MathF.Max(MathF.Abs(to.X), MathF.Abs(to.Z))) > halfSize + 0.01f)
                return false;

            foreach (var wall in walls)
            {
                var half = Half(wall) - new Vector3(tolerance);
                var (start, end) = (wall.ToLocal(from), wall.ToLocal(to));
                var enter = 0f;
                var leave = 1f;
                foreach (var (a, b, edge) in new[] { (start.X, end.X, half.X), (start.Z, end.Z, half.Z) })
                {
                    var one = (-edge - a) / (b - a + 1e-9f);
                    var other = (edge - a) / (b - a + 1e-9f);
                    enter = MathF.Max(enter, MathF.Min(one, other));
                    leave = MathF.Min(leave, MathF.Max(one, other));
                }

                if (enter < leave)
                    return false;
            }

            return true;
        }

        public float Shortest(Vector3 from, Vector3 to)
        {
            Vector3[] places = [from, to, .. corners];
            var lengths = new float[places.Length];
            Array.Fill(lengths, float.PositiveInfinity);
            lengths[0] = 0;
            var left = Enumerable.Range(0, places.Length).ToHashSet();
            while (left.Count > 0)
            {
                var next = left.MinBy(place => lengths[place]);
                left.Remove(next);
                foreach (var place in left)
                {
                    var length = lengths[next] + Vector3.Distance(places[next], places[place]);
                    if (length < lengths[place] && IsClear(places[next], places[place], 0.001f))
                        lengths[place] = length;
                }
            }

            return lengths[1];
        }

        private Vector3 Half(SceneObject wall) => wall.Get<BoxShape>()!.Size / 2 + new Vector3(radius);
    }
}
