namespace Borvane.Engine;

/// <summary>
/// Moves its object over the ground and slides along the scenery that it meets. Equal steps give equal places on client and
/// server. Its object may also be placed directly.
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

    /// <summary>The height at which falling ends. What flies has a ground of its own.</summary>
    public float Ground { get; init; }

    internal override bool CanTrigger => CanBeMet;

    /// <summary>
    /// A small step aside from movers that it overlaps. They stop nobody: what can't be passed could hold somebody up for ever,
    /// and two programs would have to agree on who came first.
    /// </summary>
    public Vector3 GiveWay() => World.Shapes.GiveWay(this);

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
