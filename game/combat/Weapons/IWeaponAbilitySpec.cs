using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>An ability that fires projectiles.</summary>
public interface IWeaponAbilitySpec
{
    ProjectileData ProjectileData { get; }

    AbstractAbilityScriptableObject WeaponAbility { get; }
}
