namespace Borvane.Game.Bots;

/// <summary>Distances on the ground: height does not count.</summary>
public static class Vector3Extension
{
    public static float DistanceSq(Vector3 positionA, Vector3 positionB)
    {
        var (x, z) = (positionB.X - positionA.X, positionB.Z - positionA.Z);
        return x * x + z * z;
    }

    public static float Distance(Vector3 positionA, Vector3 positionB) => MathF.Sqrt(DistanceSq(positionA, positionB));
}
