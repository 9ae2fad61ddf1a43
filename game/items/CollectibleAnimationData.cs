namespace Borvane.Game.Items;

/// <summary>The flight of a dropped pick-up to where it lands.</summary>
public sealed class CollectibleAnimationData
{
    private float animationDelta;
    private Vector3 startPosition;
    private Vector3 targetPosition;

    /// <summary>Its height from 0 to 1, by the share of the way that it has flown.</summary>
    public required AnimationCurve MovementCurve { get; init; }

    /// <summary>Metres above the ground at the top of its way.</summary>
    public required float MaxHeight { get; init; }

    /// <summary>Flights a second: at 2, one takes half a second.</summary>
    public required float MaxSpeed { get; init; }

    public bool IsAnimated { get; private set; }

    public void Initialize(Vector3 start, Vector3 target)
    {
        animationDelta = 0;
        startPosition = start;
        targetPosition = target;
        IsAnimated = true;
    }

    /// <summary>
    /// Ends the flight of a pick-up that is despawned, so that the pooled object doesn't continue it when it is reused.
    /// </summary>
    public void Stop() => IsAnimated = false;

    /// <summary>Advances the flight, and returns the new position.</summary>
    public Vector3 Evaluate(double deltaTime)
    {
        animationDelta += (float)(MaxSpeed * deltaTime);
        IsAnimated = animationDelta < 1;
        return IsAnimated
            ? Vector3.Lerp(startPosition, targetPosition, animationDelta) with { Y = MovementCurve.Evaluate(animationDelta) * MaxHeight }
            : targetPosition;
    }
}
