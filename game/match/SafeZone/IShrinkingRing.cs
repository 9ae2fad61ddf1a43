using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>The safe zone as every peer knows it. On the ground, so a centre's second number is the world's z.</summary>
public interface IShrinkingRing
{
    Vector3 CurrentSafeZonePosition { get; set; }

    /// <summary>The middle of the circle that this round shrinks to.</summary>
    Vector3 NextSafeZonePosition { get; set; }

    /// <summary>Known on the server.</summary>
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

    /// <summary>Draws the circle that comes after another, so that its middle can be reached on foot.</summary>
    void RandomizeSafeZone(ShrinkingSafeZoneConfig config, float previousRadius, Vector2 previousCenter, out float newRadius, out Vector2 newPosition);
}

public static class ShrinkingRingExtensions
{
    /// <summary>Height counts too; whoever stands on the line is safe.</summary>
    public static bool IsPositionInSafeZone(this IShrinkingRing ring, Vector3 position) =>
        MathUtility.IsPointWithinCircle(position, ring.CurrentSafeZonePosition, ring.CurrentRadius.Value);
}
