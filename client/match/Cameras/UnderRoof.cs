using Borvane.Game.Character;
using Borvane.Game.Match.Maps;

namespace Borvane.Client.Match.Cameras;

/// <summary>Keeps track of the roof that its object is under.</summary>
public sealed class UnderRoof : Component
{
    public Roof? Roof { get; private set; }

    protected override void TriggerEntered(Shape other) => Roof = RoofOver(other) ?? Roof;

    protected override void TriggerLeft(Shape other)
    {
        if (RoofOver(other) == Roof)
            Roof = null;
    }

    /// <summary>A character that is removed inside a house gets no event for leaving it.</summary>
    protected override void Disabled() => Roof = null;

    private static Roof? RoofOver(Shape interior) =>
        interior.Get<InteriorTrigger>() is null ? null : interior.Object.Parent?.GetInChildren<Roof>();
}
