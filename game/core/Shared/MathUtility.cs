namespace Borvane.Game.Core;

/// <summary>Geometry of throws, aims and round zones. The ground is x and z.</summary>
public static class MathUtility
{
    public const float TWO_PI = 6.2831855f;
    public const float HALF_PI = 1.5707964f;
    private const float LevelTolerance = 0.1f;

    public static bool IsPointWithinCircle(Vector3 point, Vector3 circlePos, float circleRadius) =>
        Vector3.DistanceSquared(point, circlePos) <= circleRadius * circleRadius;

    public static Vector2 RandomUnitVector2()
    {
        var (sin, cos) = MathF.SinCos(World.Current.Random.Range(0f, TWO_PI));
        return new(cos, sin);
    }

    public static float Remap(float originalValue, float originalMin, float originalMax, float targetMin, float targetMax) =>
        (originalValue - originalMin) / (originalMax - originalMin) * (targetMax - targetMin) + targetMin;

    /// <summary>Moves the end along the ground until its distance from the start is between two limits.</summary>
    public static Vector3 LimitDistanceOfEndVector(Vector3 start, Vector3 end, float min, float max)
    {
        var across = new Vector3(end.X - start.X, 0, end.Z - start.Z);
        var distance = across.Length();
        if (distance >= min && distance <= max)
            return end;

        var wanted = across.Unit() * (distance > max ? max : min);
        return new(start.X + wanted.X, end.Y, start.Z + wanted.Z);
    }

    /// <summary>The point of an arc at a fraction of its way.</summary>
    public static Vector3 ParabolaSteps(Vector3 start, Vector3 end, float maxHeight, float t, float heightTolerance)
    {
        var point = start + (end - start) * t;
        var lift = (1 - (2 * t - 1) * (2 * t - 1)) * maxHeight;
        if (MathF.Abs(start.Y - end.Y) < heightTolerance)
            return point + Vector3.UnitY * lift;

        var travel = end - start;
        var level = end - new Vector3(start.X, end.Y, start.Z);
        var up = Vector3.Cross(Vector3.Cross(travel, level), travel);
        return point + (end.Y > start.Y ? -up : up).Unit() * lift;
    }

    /// <summary>Returns whether an arc hits something, and its total length.</summary>
    public static bool ParabolicCollisionCheck(Vector3 start, Vector3 end, float height, int vertices, int collisionLayerMask, out float arcDistance)
    {
        arcDistance = 0;
        var hits = false;
        var previous = start;
        for (var i = 1; i <= vertices; i++)
        {
            var point = ParabolaSteps(start, end, height, i / (float)vertices, LevelTolerance);
            var length = Vector3.Distance(previous, point);
            arcDistance += length;
            hits |= World.Current.Shapes.Raycast(previous, (point - previous).Unit(), length, collisionLayerMask, out _);
            previous = point;
        }

        return hits;
    }

    public static Vector3 PointInParabola(Vector3 start, Vector3 end, float throwAngle, float t)
    {
        var height = Vector3.Distance(start, end) * Math.Tan(throwAngle * Math.PI / 180);
        var across = Math.Clamp(t, 0, 1);
        return new(
            start.X + (end.X - start.X) * across,
            (float)(start.Y + height * t - height * t * t),
            start.Z + (end.Z - start.Z) * across);
    }

    /// <summary>Degrees from +x towards +z.</summary>
    public static Vector3 GetVectorFromAngle(float angle)
    {
        var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
        return new(cos, 0, sin);
    }
}
