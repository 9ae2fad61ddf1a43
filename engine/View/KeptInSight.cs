namespace Borvane.Engine;

/// <summary>
/// Somebody whom a picture never hides: of what stands before him and gives way, only the foot remains.
/// A camera that does not see his layer cares for nothing.
/// </summary>
public sealed class KeptInSight : Component
{
    /// <summary>Metres of a wall that remain.</summary>
    public const float Foot = 0.95f;

    /// <summary>Metres up to his middle.</summary>
    public float Height { get; init; } = 1;

    protected override void Enabled() => World.View.KeptInSight.Add(this);

    protected override void Disabled() => World.View.KeptInSight.Remove(this);
}
