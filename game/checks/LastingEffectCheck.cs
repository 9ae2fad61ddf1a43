using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Game.Checks;

/// <summary>
/// Checks that lasting effects change only attributes that all their possible targets have: a missing one would stop the target's
/// effects for good. They must not change a maximum either, because values are clamped to the part of it that is permanent.
/// </summary>
public sealed class LastingEffectCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        var characters = assets.Get<CharacterRepository>("characters");
        var known = characters.CharacterAttributes.Select(value => value.Attribute)
            .Concat(characters.HeroStatsConfig.StatValues.Select(pair => pair.Stat))
            .ToHashSet();
        var aircraft = assets.Get<AircraftData>("aircraft").Attributes.Select(value => value.Attribute).ToHashSet();
        var maxima = new[] { "MaxHealth", "MaxArmour", "MaxAmmo", "MaxGadgetCharge" };

        // The bullets of an aircraft's gun hit characters, but the gun's own effects apply to the aircraft.
        var gun = assets.Get<WeaponAbilityScriptableObject>("aircraft_gun");
        var onAircraft = gun.OnEquipEffects.Concat(gun.OnFireEffects).Append(gun.Cooldown).ToHashSet();

        foreach (var effect in assets.All<GameplayEffectScriptableObject>())
        {
            if (effect.GameplayEffect.DurationPolicy == DurationPolicy.Instant)
                continue;

            for (var i = 0; i < effect.GameplayEffect.Modifiers.Length; i++)
            {
                var attribute = effect.GameplayEffect.Modifiers[i].Attribute;
                if (!(onAircraft.Contains(effect) ? aircraft : known).Contains(attribute))
                    report.Error(effect, $"GameplayEffect.Modifiers[{i}].Attribute", $"is '{attribute}', which the target of the effect does not have");
                else if (maxima.Contains(attribute!.Name))
                    report.Error(effect, $"GameplayEffect.Modifiers[{i}].Attribute", "is a maximum, which only instant effects can change");
            }
        }
    }
}
