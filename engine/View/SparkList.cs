namespace Borvane.Engine;

/// <summary>Describes sparks that are emitted at once. Ranges run from X to Y.</summary>
public readonly record struct SparkBurst()
{
    public int Count { get; init; } = 12;

    public Color Color { get; init; } = Color.Hex(0xFFD27A);

    /// <summary>The colour that they fade into.</summary>
    public Color EndColor { get; init; } = Color.Hex(0xFF5A20).WithOpacity(0);

    /// <summary>Half the opening angle of the cone that they fly into, in degrees; 180 is all directions.</summary>
    public float Cone { get; init; } = 180;

    public Vector2 Speed { get; init; } = new(2, 6);

    public Vector2 Seconds { get; init; } = new(0.2f, 0.5f);

    public Vector2 Size { get; init; } = new(0.06f, 0.14f);

    /// <summary>The size of a spark at its end, as a factor of its first size.</summary>
    public float Growth { get; init; } = 0.4f;

    /// <summary>The downward acceleration in m/s².</summary>
    public float Fall { get; init; } = 8;

    /// <summary>The share of its speed that a spark loses each second.</summary>
    public float Drag { get; init; } = 2;

    /// <summary>The length of the streak that is drawn, in seconds of flight.</summary>
    public float Trail { get; init; } = 0.03f;

    /// <summary>Whether they add light instead of covering what is behind. Smoke doesn't.</summary>
    public bool IsGlowing { get; init; } = true;
}

public struct Spark
{
    public Vector3 Position;
    public Vector3 Velocity;
    public SparkBurst Look;
    public float Size;
    public float Age;
    public float Seconds;
}

/// <summary>All sparks, flashes and smoke. When there are too many, new ones replace the oldest.</summary>
public sealed class SparkList
{
    /// <summary>
    /// Seconds of flight that sparks have behind them at the start, because they would be drawn as dots at their origin.
    /// </summary>
    private const float HeadStart = 1 / 60f;

    private readonly Spark[] sparks = new Spark[2048];
    private readonly Random random = new(1);
    private int next;

    /// <summary>All slots. A spark is alive while its age is below its seconds.</summary>
    public ReadOnlySpan<Spark> All => sparks;

    public void Throw(Vector3 position, Vector3 direction, in SparkBurst burst)
    {
        for (var i = 0; i < burst.Count; i++)
        {
            var velocity = Within(direction, burst.Cone) * Between(burst.Speed);
            sparks[next] = new Spark
            {
                Position = position + velocity * HeadStart,
                Velocity = velocity,
                Look = burst,
                Size = Between(burst.Size),
                Age = HeadStart,
                Seconds = Between(burst.Seconds) + HeadStart,
            };
            next = (next + 1) % sparks.Length;
        }
    }

    public void Advance(float seconds)
    {
        foreach (ref var spark in sparks.AsSpan())
        {
            if (spark.Age >= spark.Seconds)
                continue;

            spark.Age += seconds;
            spark.Velocity *= MathF.Max(0, 1 - spark.Look.Drag * seconds);
            spark.Velocity.Y -= spark.Look.Fall * seconds;
            spark.Position += spark.Velocity * seconds;
            spark.Position.Y = MathF.Max(spark.Position.Y, 0.02f);
        }
    }

    private float Between(Vector2 range) => range.X + (range.Y - range.X) * random.NextSingle();

    private Vector3 Within(Vector3 direction, float cone)
    {
        var height = 1 - random.NextSingle() * (1 - MathF.Cos(cone * MathF.PI / 180));
        var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
        var around = MathF.Sqrt(MathF.Max(0, 1 - height * height));
        var forward = direction.LengthSquared() < 1e-6f ? Vector3.UnitY : Vector3.Normalize(direction);
        var side = Vector3.Normalize(Vector3.Cross(forward, MathF.Abs(forward.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX));
        return forward * height + (side * cos + Vector3.Cross(forward, side) * sin) * around;
    }
}
