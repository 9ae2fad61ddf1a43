namespace Borvane.Engine;

/// <summary>
/// Moves its object over the ground and slides along what it meets: scenery and other movers, not the shapes that shots hit.
/// Equal steps give equal places on client and server. Its object may also be placed directly.
/// </summary>
public sealed class CapsuleMover : CapsuleShape
{
    /// <summary>Whether other movers are stopped by it and triggers notice it.</summary>
    public bool CanBeMet
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            if (Grid is not null)
                World.Shapes.NoteMeetable(this);
        }
    } = true;

    internal override bool CanTrigger => CanBeMet;

    /// <summary>
    /// Moves at once, as far as it gets. It adds no gravity; where callers add some, the flat ground holds it. Switched off
    /// it stays.
    /// </summary>
    public void Move(Vector3 displacement)
    {
        if (IsActiveAndEnabled)
            Object.Position = World.Shapes.Slide(this, displacement);
    }
}
