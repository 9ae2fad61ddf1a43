namespace Borvane.Engine;

/// <summary>
/// Moves its object over the ground, and slides along obstacles. The same steps lead to the same positions on client and server.
/// The object may also be placed directly.
/// </summary>
public sealed class CapsuleMover : CapsuleShape
{
    /// <summary>Whether other movers give way to it and triggers notice it.</summary>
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

    /// <summary>The height at which falling ends. For flying objects it is above the real ground.</summary>
    public float Ground { get; init; }

    internal override bool CanTrigger => CanBeMet;

    /// <summary>
    /// Returns a small step away from the movers that it overlaps. Movers never stop each other: one could block another for
    /// ever, and client and server would have to agree on which came first.
    /// </summary>
    public Vector3 GiveWay() => World.Shapes.GiveWay(this);

    /// <summary>
    /// Moves at once, as far as it can. It adds no gravity; if the caller does, the flat ground stops the fall. Does nothing
    /// while it is disabled.
    /// </summary>
    public void Move(Vector3 displacement)
    {
        if (IsActiveAndEnabled)
            Object.Position = World.Shapes.Slide(this, displacement);
    }
}
