using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>
/// The safe zone, as known on the server and on clients. Centres are points on the ground, so their Y is the world's z.
/// </summary>
public interface IShrinkingRing
{
    Vector3 CurrentSafeZonePosition { get; set; }

    /// <summary>The middle of the circle that this round shrinks to.</summary>
    Vector3 NextSafeZonePosition { get; set; }

    /// <summary>Only set on the server.</summary>
    bool IsShrinking { get; set; }

    float RingBeginningRadius { get; }

    float RingFinalRadius { get; }

    IReadOnlyReactiveProperty<Vector2> CurrentCenter { get; }

    IReadOnlyReactiveProperty<float> CurrentRadius { get; }

    IReadOnlyReactiveProperty<Vector2> NextCenter { get; }

    IReadOnlyReactiveProperty<float> NextRadius { get; }

    /// <summary>Seconds; below 0 once it shrinks.</summary>
    IReactiveProperty<float> TimeTillShrink { get; }

    /// <summary>1 in the first round; 0 before.</summary>
    IReactiveProperty<int> Round { get; }

    void UpdateCurrentRingData(Vector2 currentCenter, float currentRadius);

    void UpdateNextRingData(Vector2 nextCenter, float nextRadius);

    /// <summary>Draws the circle of the next round. Its middle is on walkable ground.</summary>
    void RandomizeSafeZone(ShrinkingSafeZoneConfig config, float previousRadius, Vector2 previousCenter, out float newRadius, out Vector2 newPosition);
}

public static class ShrinkingRingExtensions
{
    /// <summary>Height counts too, and a position right on the edge is inside.</summary>
    public static bool IsPositionInSafeZone(this IShrinkingRing ring, Vector3 position) =>
        MathUtility.IsPointWithinCircle(position, ring.CurrentSafeZonePosition, ring.CurrentRadius.Value);
}
