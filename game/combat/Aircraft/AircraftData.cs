using Borvane.Game.Abilities;
using Borvane.Game.Bots;

namespace Borvane.Game.Combat;

/// <summary>The settings of an aircraft that designers tune.</summary>
public sealed class AircraftData : DataAsset
{
    /// <summary>Initial values.</summary>
    [Stored]
    public AttributeValue[] Attributes { get; private set; } = [];

    public WeaponAbilityScriptableObject Weapon = null!;

    public AircraftTree Tree = null!;

    /// <summary>Metres from its caster within which it looks for enemies.</summary>
    [Range(1, 40)]
    public float Sight = 16;

    /// <summary>Seconds for which its light marks a target before it fires.</summary>
    [Range(0.5, 3)]
    public float Warning = 1.2f;

    /// <summary>Metres above the ground: above all roofs, but low enough to be on the screen.</summary>
    [Range(4, 12)]
    public float Height = 6.5f;
}
