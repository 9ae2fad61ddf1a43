namespace Borvane.Game.Items;

/// <summary>The way of a thing that is thrown down, from where it came to where it lies.</summary>
public sealed class CollectibleAnimationData
{
    private float animationDelta;
    private Vector3 startPosition;
    private Vector3 targetPosition;

    /// <summary>Its height on the way, from 0 to 1, by the share of the way that is done.</summary>
    public required AnimationCurve MovementCurve { get; init; }

    /// <summary>Metres above the ground at the top of its way.</summary>
    public required float MaxHeight { get; init; }

    /// <summary>How many times a second it could fly its whole way.</summary>
    public required float MaxSpeed { get; init; }

    public bool IsAnimated { get; private set; }

    public void Initialize(Vector3 start, Vector3 target)
    {
        animationDelta = 0;
        startPosition = start;
        targetPosition = target;
        IsAnimated = true;
    }

    /// <summary>Taken away on its way, it lies still in its next life.</summary>
    public void Stop() => IsAnimated = false;

    /// <summary>Where it is after another while.</summary>
    public Vector3 Evaluate(double deltaTime)
    {
        animationDelta += (float)(MaxSpeed * deltaTime);
        IsAnimated = animationDelta < 1;
        return IsAnimated
            ? Vector3.Lerp(startPosition, targetPosition, animationDelta) with { Y = MovementCurve.Evaluate(animationDelta) * MaxHeight }
            : targetPosition;
    }
}
