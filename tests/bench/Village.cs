using Borvane.Engine;

namespace Borvane.Bench;

/// <summary>120 × 120 m with 2,000 boxes at all angles: houses with rooms, doors and roofs, fences, crates and posts.</summary>
public sealed class Village
{
    public const float HalfSize = 60;
    private const int Boxes = 2000;
    private const int Houses = 25;
    private readonly World world;
    private readonly RandomSource random = new(2000);
    private int count;

    public Village(World world)
    {
        this.world = world;
        for (var i = 0; i < Houses; i++)
            AddHouse(new((i % 5 - 2) * 24 + random.Range(-2f, 2f), 0, (i / 5 - 2) * 24 + random.Range(-2f, 2f)), random.Range(0f, 360f));

        while (count < Boxes)
        {
            var isPost = count % 4 > 0;
            Add(
                new(random.Range(-HalfSize, HalfSize), 0, random.Range(-HalfSize, HalfSize)),
                isPost ? new(0.25f, random.Range(0.4f, 1.6f), 0.25f) : new(random.Range(0.6f, 2.5f), random.Range(0.5f, 1.1f), 0.5f),
                random.Range(0f, 360f));
        }
    }

    private void AddHouse(Vector3 place, float yaw)
    {
        var turn = Rotations.FromEuler(new(0, yaw, 0));
        void Part(float x, float y, float z, float width, float height, float depth) =>
            Add(place + Vector3.Transform(new(x, y, z), turn), new(width, height, depth), yaw);

        // Two doors of 1.6 m, an inner wall, a table, and a roof above the heads of all characters.
        Part(-2.1f, 0, 3, 2.6f, 2.8f, 0.2f);
        Part(2.1f, 0, 3, 2.6f, 2.8f, 0.2f);
        Part(-2.1f, 0, -3, 2.6f, 2.8f, 0.2f);
        Part(2.1f, 0, -3, 2.6f, 2.8f, 0.2f);
        Part(-3.4f, 0, 0, 0.2f, 2.8f, 6.2f);
        Part(3.4f, 0, 0, 0.2f, 2.8f, 6.2f);
        Part(1.2f, 0, -1, 0.2f, 2.8f, 4);
        Part(-2.6f, 0, 1.5f, 1, 0.9f, 1);
        Part(-1.75f, 2.8f, 0, 3.5f, 0.2f, 6.4f);
        Part(1.75f, 2.8f, 0, 3.5f, 0.2f, 6.4f);
    }

    private void Add(Vector3 foot, Vector3 size, float yaw)
    {
        var placed = new SceneObject("box")
        {
            Layer = 11,
            Position = foot + new Vector3(0, size.Y / 2, 0),
            Rotation = Rotations.FromEuler(new(0, yaw, 0)),
        };
        world.Place(placed).Add(new BoxShape { Size = size });
        count++;
    }
}
