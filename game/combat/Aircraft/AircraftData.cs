using Borvane.Game.Abilities;
using Borvane.Game.Bots;

namespace Borvane.Game.Combat;

/// <summary>What a designer tunes in an aircraft.</summary>
public sealed class AircraftData : DataAsset
{
    /// <summary>With which it begins.</summary>
    [Stored]
    public AttributeValue[] Attributes { get; private set; } = [];

    public WeaponAbilityScriptableObject Weapon = null!;

    public AircraftTree Tree = null!;

    /// <summary>Metres from its caster within which it looks for enemies.</summary>
    [Range(1, 40)]
    public float Sight = 16;

    /// <summary>Seconds for which its light rests on somebody before it fires at him.</summary>
    [Range(0.5, 3)]
    public float Warning = 1.2f;

    /// <summary>Metres above the ground: over all roofs, and low enough to be in the picture.</summary>
    [Range(4, 12)]
    public float Height = 6.5f;
}
