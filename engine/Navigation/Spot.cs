namespace Borvane.Engine;

/// <summary>A point on the ground in whole centimetres, so that tests for left and right are exact.</summary>
internal readonly record struct Spot(int X, int Z)
{
    private const float PerMetre = 100;

    public Vector3 Position => new(X / PerMetre, 0, Z / PerMetre);

    public static Spot At(Vector3 position) => new((int)MathF.Round(position.X * PerMetre), (int)MathF.Round(position.Z * PerMetre));

    /// <summary>Positive when c lies to the left of the line from a to b, 0 when all three are in line.</summary>
    public static long Side(Spot a, Spot b, Spot c) =>
        (long)(b.X - a.X) * (c.Z - a.Z) - (long)(b.Z - a.Z) * (c.X - a.X);

    /// <summary>Positive when c lies ahead of a, in the direction from a to b.</summary>
    public static long Ahead(Spot a, Spot b, Spot c) =>
        (long)(b.X - a.X) * (c.X - a.X) + (long)(b.Z - a.Z) * (c.Z - a.Z);

    public static float Distance(Spot a, Spot b)
    {
        float x = b.X - a.X;
        float z = b.Z - a.Z;
        return MathF.Sqrt(x * x + z * z) / PerMetre;
    }
}
