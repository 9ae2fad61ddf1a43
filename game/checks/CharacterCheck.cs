using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Game.Checks;

/// <summary>Whoever watches a character's values sees those that last, and what it picks up it can take in hand.</summary>
public sealed class CharacterCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        foreach (var settings in assets.All<CharacterSettings>())
        {
            if (settings.AttributeEvents.SkipWhile(handler => handler is ClampAttributeEventHandler).Any(handler => handler is ClampAttributeEventHandler))
                report.Error(settings, "AttributeEvents", "must begin with the clamps: whatever comes before one sees values that it takes back");

            if (settings.PickUpWeaponEffect.GameplayEffectTags.GrantedTags.Contains(settings.DisableWeaponSwapTag))
                report.Error(settings, "PickUpWeaponEffect", $"must not grant {settings.DisableWeaponSwapTag}, which refuses the new weapon");
        }
    }
}
