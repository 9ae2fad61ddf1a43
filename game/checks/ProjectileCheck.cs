using Borvane.Game.Combat;

namespace Borvane.Game.Checks;

/// <summary>Checks that projectiles reach their target and do damage: bullets on contact, grenades after their fuse.</summary>
public sealed class ProjectileCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        foreach (var weapon in assets.All<WeaponAbilityScriptableObject>())
        {
            if (weapon.ProjectileData is not { MovementType: ProjectileMovementType.Linear, Speed: > 0, Range: > 0, DetonationTime: 0 })
                report.Error(weapon.ProjectileData, "", $"must be Linear with Speed and Range above 0 and no DetonationTime, since '{weapon}' fires it");
        }

        foreach (var gadget in assets.All<GadgetProjectileAbilityScriptableObject>())
        {
            if (gadget.ProjectileData is not { MovementType: ProjectileMovementType.Parabolic, Speed: > 0, DetonationTime: > 0, AreaOfEffectRadius: > 0 })
                report.Error(
                    gadget.ProjectileData,
                    "",
                    $"must be Parabolic with Speed, DetonationTime and AreaOfEffectRadius above 0, since '{gadget}' throws it");

            if (gadget.MinCastDistance > gadget.MaxCastDistance)
                report.Error(gadget, "minCastDistance", "is larger than maxCastDistance");
        }
    }
}
