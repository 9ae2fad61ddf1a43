using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>The attributes with which an aircraft begins.</summary>
public sealed class AircraftData : DataAsset
{
    [Stored]
    private AttributeValue[] attributes = [];

    public AttributeValue[] Attributes => attributes;
}
