namespace Borvane.Engine;

/// <summary>
/// An object that must stay visible. Models with <see cref="ModelView.GivesWay"/> that hide it dissolve there, except for their
/// foot. Cameras that don't see its layer ignore it.
/// </summary>
public sealed class KeptInSight : Component
{
    /// <summary>The height of the foot of a wall, which remains, in metres.</summary>
    public const float Foot = 0.95f;

    /// <summary>The height of the object's middle in metres.</summary>
    public float Height { get; init; } = 1;

    protected override void Enabled() => World.View.KeptInSight.Add(this);

    protected override void Disabled() => World.View.KeptInSight.Remove(this);
}
