using Borvane.Game.Abilities;
using Borvane.Game.Combat;

namespace Borvane.Game.Checks;

/// <summary>Checks that the tag by which the cooldown of a slot is recognized is granted by that cooldown only.</summary>
public sealed class CooldownTagCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        var tagOf = assets.All<AbstractAbilityScriptableObject>()
            .Where(ability => ability.Cooldown is not null)
            .ToLookup(ability => ability.Cooldown!, TagOf);

        foreach (var effect in assets.All<GameplayEffectScriptableObject>())
        {
            var granted = Cooldowns(effect.GameplayEffectTags.GrantedTags.Select(tag => tag.AssetName));
            var expected = Cooldowns(tagOf[effect].Distinct());
            if (granted != expected)
                report.Error(effect, "GameplayEffectTags.GrantedTags", $"has the cooldown tags '{granted}' instead of '{expected}'");
        }

        foreach (var weapon in assets.All<WeaponAbilityScriptableObject>())
        {
            var tags = weapon.WeaponSwapDelay?.GameplayEffectTags.GrantedTags.Select(tag => tag.AssetName) ?? ["SwitchingWeapon", "DisableWeaponSwap"];
            if (!tags.ToHashSet().IsSupersetOf(["SwitchingWeapon", "DisableWeaponSwap"]))
                report.Error(weapon, "weaponSwapDelay", "must grant SwitchingWeapon and DisableWeaponSwap");
        }
    }

    private static string Cooldowns(IEnumerable<string> tags) =>
        string.Join(' ', tags.Where(tag => tag.StartsWith("Cooldown", StringComparison.Ordinal)));

    private static string TagOf(AbstractAbilityScriptableObject ability) => ability switch
    {
        WeaponAbilityScriptableObject => "CooldownWeapon",
        GadgetAbilityScriptableObject => "CooldownGadget",
        MovementAbilityScriptableObject => "CooldownHero",
        SummonAircraftAbilityScriptableObject => "CooldownSupport",
        ReloadingAbilityScriptableObject { AmmoAttribute.Name: "GadgetCharge" } => "CooldownGadgetReload",
        _ => "",
    };
}
