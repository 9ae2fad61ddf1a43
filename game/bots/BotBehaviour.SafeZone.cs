using Borvane.Game.Core;
using Borvane.Game.Match;

namespace Borvane.Game.Bots;

/// <summary>The safe zone as a bot knows it, and the bot's position in it, as of the last tick.</summary>
public sealed partial class BotBehaviour
{
    private SafeZone safeZone;

    public Vector3 ShrinkingRingCurrentPosition => safeZone.CurrentPosition;

    public Vector3 ShrinkingRingNextPosition => safeZone.NextPosition;

    public float ShrinkingRingCurrentRadius => safeZone.CurrentRadius;

    public float ShrinkingRingNextRadius => safeZone.NextRadius;

    public bool IsWithinCurrentSafeZone => safeZone.IsWithinCurrent;

    public bool IsWithinNextSafeZone => safeZone.IsWithinNext;

    /// <summary>Its distance to the next circle, divided by its distance to the edge of the current one.</summary>
    public float SafeZoneDistToDangerZoneDistRatio => safeZone.Ratio;

    public bool IsPositionWithinCurrentSafeZone(Vector3 position) =>
        MathUtility.IsPointWithinCircle(position, ShrinkingRingCurrentPosition, ShrinkingRingCurrentRadius);

    public bool IsPositionWithinNextSafeZone(Vector3 position) =>
        MathUtility.IsPointWithinCircle(position, ShrinkingRingNextPosition, ShrinkingRingNextRadius);

    /// <summary>The direction of a random point in the circle.</summary>
    public Vector2 RandomVectorTowardsCurrentSafeZone() => RandomVectorTowards(ShrinkingRingCurrentPosition, ShrinkingRingCurrentRadius);

    /// <inheritdoc cref="RandomVectorTowardsCurrentSafeZone"/>
    public Vector2 RandomVectorTowardsNextSafeZone() => RandomVectorTowards(ShrinkingRingNextPosition, ShrinkingRingNextRadius);

    internal void Observe(IShrinkingRing ring)
    {
        var position = Position;
        safeZone.CurrentPosition = ring.CurrentSafeZonePosition;
        safeZone.NextPosition = ring.NextSafeZonePosition;
        safeZone.CurrentRadius = ring.CurrentRadius.Value;
        safeZone.NextRadius = ring.NextRadius.Value;
        safeZone.IsWithinCurrent = IsPositionWithinCurrentSafeZone(position);
        safeZone.IsWithinNext = IsPositionWithinNextSafeZone(position);
        safeZone.Ratio = (Vector3.Distance(safeZone.NextPosition, position) - safeZone.NextRadius)
            / (safeZone.CurrentRadius - Vector3.Distance(safeZone.CurrentPosition, position));
    }

    private Vector2 RandomVectorTowards(Vector3 middle, float radius) =>
        (World.Random.InUnitDisc() * radius + (middle - Position).xz()).Unit();

    private struct SafeZone
    {
        public Vector3 CurrentPosition;
        public Vector3 NextPosition;
        public float CurrentRadius;
        public float NextRadius;
        public bool IsWithinCurrent;
        public bool IsWithinNext;
        public float Ratio;
    }
}
