using Borvane.Game.Abilities;
using Borvane.Game.Combat;

namespace Borvane.Game.Checks;

/// <summary>Checks that every weapon can fire, makes noise, and sets the size of its magazine.</summary>
public sealed class WeaponCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        foreach (var weapon in assets.All<WeaponAbilityScriptableObject>())
        {
            if (weapon.Cooldown is null)
                report.Error(weapon, "Cooldown", "is missing: without it the weapon fires in every tick");

            if (weapon.FiringPattern.ProjectileCount < 1)
                report.Error(weapon, "firingPattern", "fires nothing: ProjectileCount must be 1 or more");

            if (weapon is { FiringType: FiringType.FullAutomatic, FireRate: <= 0 })
                report.Error(weapon, "fireRate", "must be above 0 for an automatic weapon");

            if (weapon.NoiseProfile.NoiseLevelCurve.Keys.Count == 0)
                report.Error(weapon.NoiseProfile, "NoiseLevelCurve", "needs a key: the last one sets how long the noise is shown");

            if (weapon.Cost is not null && !weapon.OnEquipEffects.Any(SetsClip))
                report.Error(weapon, "onEquipEffects", "must set MaxAmmo to 1 or more instantly, or it keeps the magazine size of the previous weapon");
        }
    }

    private static bool SetsClip(GameplayEffectScriptableObject effect) =>
        effect.GameplayEffect.DurationPolicy == DurationPolicy.Instant
        && effect.GameplayEffect.Modifiers.Any(modifier =>
            modifier is { Attribute.Name: "MaxAmmo", ModifierOperator: AttributeModifierType.Override, Multiplier: >= 1 });
}
