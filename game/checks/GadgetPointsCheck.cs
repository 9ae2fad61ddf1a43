using Borvane.Game.Combat;
using Stat = Borvane.Game.Combat.GadgetProjectileAbilityStatsConfig.Stat;

namespace Borvane.Game.Checks;

/// <summary>Checks that every stat of every grenade can be converted to the points that the item screens show.</summary>
public sealed class GadgetPointsCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        var config = assets.Get<AbilityRepository>("abilities").GadgetProjectileAbilityStatsConfig;
        foreach (var gadget in assets.All<GadgetProjectileAbilityScriptableObject>())
        {
            var projectile = gadget.ProjectileData;
            foreach (var (stat, value) in new[]
            {
                (Stat.Damage, projectile.ProjectileEffect.GameplayEffect.CustomModifier.Multiplier),
                (Stat.MaxThrowRange, gadget.MaxCastDistance),
                (Stat.Aoe, projectile.AreaOfEffectRadius),
                (Stat.DetonationTime, projectile.DetonationTime),
            })
            {
                if (!config.TryConvertToPoints(stat, value, out _))
                    report.Error(gadget, "", $"has {stat} {value}, but '{config}' has no points for it");
            }
        }
    }
}
