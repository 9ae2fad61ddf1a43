using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Game.Checks;

/// <summary>
/// A lasting effect changes only attributes that everybody has who may carry it; another one would stop that character's
/// effects for good. It leaves maxima alone, since values are held below the lasting part of their maximum.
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

        // An aircraft's bullets hit characters; what its gun does to its carrier lies on the aircraft.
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
                    report.Error(effect, $"GameplayEffect.Modifiers[{i}].Attribute", $"is '{attribute}', which its carrier does not have");
                else if (maxima.Contains(attribute!.Name))
                    report.Error(effect, $"GameplayEffect.Modifiers[{i}].Attribute", "is a maximum, and those change only by instant effects");
            }
        }
    }
}
