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

    /// <summary>
    /// Finds the nearest instance within a distance that the predicate accepts. Of equally near ones, the first wins.
    /// </summary>
    public static T? FindNearest<T>(this ReactiveCollection<T> instances, Vector3 place, float within, Predicate<T> predicate)
        where T : Component
    {
        var result = default(T);
        var best = within * within;
        foreach (var instance in instances)
        {
            var distance = DistanceSq(instance.Position, place);
            if (distance < best && predicate(instance))
            {
                result = instance;
                best = distance;
            }
        }

        return result;
    }
}
