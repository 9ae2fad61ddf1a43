using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Game.Checks;

/// <summary>
/// Checks that the events of a character's attributes report clamped values, and that a character can equip a weapon that it
/// picks up.
/// </summary>
public sealed class CharacterCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        foreach (var settings in assets.All<CharacterSettings>())
        {
            if (settings.AttributeEvents.SkipWhile(handler => handler is ClampAttributeEventHandler).Any(handler => handler is ClampAttributeEventHandler))
                report.Error(settings, "AttributeEvents", "must begin with the clamps: handlers before them would see values that are not clamped yet");

            if (settings.PickUpWeaponEffect.GameplayEffectTags.GrantedTags.Contains(settings.DisableWeaponSwapTag))
                report.Error(settings, "PickUpWeaponEffect", $"must not grant {settings.DisableWeaponSwapTag}, which would block the new weapon");
        }
    }
}
