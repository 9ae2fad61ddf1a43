using Borvane.Engine;

namespace WQZ.Utility.DropTable;

/// <summary>
/// A table entry that can be drawn at random. Its weight is the sum of all weights up to and including its own.
/// </summary>
public interface IWeighted
{
    float AccumulatedWeight { get; }
}

/// <inheritdoc cref="IWeighted"/>
public readonly record struct DropTableElement<T>(T? DropItem, float DropAccumulatedWeight) : IWeighted
{
    float IWeighted.AccumulatedWeight => DropAccumulatedWeight;
}

/// <inheritdoc cref="IWeighted"/>
public readonly record struct CountTableElement(int CountItem, float CountAccumulatedWeight) : IWeighted
{
    float IWeighted.AccumulatedWeight => CountAccumulatedWeight;
}

/// <summary>Chooses at random which items drop, how many, and where.</summary>
public static class DropHelper
{
    /// <summary>Draws an item; false when the table is empty.</summary>
    public static bool GetRandomSpawn<T>(List<DropTableElement<T>> weightedDropTable, out int index, out T? result)
        where T : DataAsset
    {
        var isThere = weightedDropTable.Count > 0;
        index = isThere ? Draw(weightedDropTable) : 0;
        result = isThere ? weightedDropTable[index].DropItem : null;
        return isThere;
    }

    /// <summary>Draws how many items drop. The item table is ignored.</summary>
    public static int GetRandomCount<T>(List<DropTableElement<T>> weightedDropTable, List<CountTableElement> countDropTable)
        where T : DataAsset => countDropTable.Count > 0 ? countDropTable[Draw(countDropTable)].CountItem : 0;

    /// <summary>Returns a random point on the ground within the radius.</summary>
    public static Vector3 GetRandomPosition(float radius, Vector3 position)
    {
        if (!(radius > 0))
            return position;

        var offset = World.Current.Random.InUnitDisc() * radius;
        return position + new Vector3(offset.X, 0, offset.Y);
    }

    /// <summary>Returns the point on the ground at the radius and angle; angles run from +x to +z.</summary>
    public static Vector3 GetPositionOnCircle(float radius, Vector3 position, float radian) => radius > 0
        ? position + new Vector3(MathF.Cos(radian) * radius, 0, MathF.Sin(radian) * radius)
        : position;

    private static int Draw<T>(List<T> table)
        where T : IWeighted
    {
        var last = table.Count - 1;
        if (last == 0)
            return 0;

        var drawn = World.Current.Random.Range(0f, table[last].AccumulatedWeight);
        for (var i = 0; i < last; i++)
        {
            if (table[i].AccumulatedWeight > drawn)
                return i;
        }

        return last;
    }
}
