using Borvane.Client.Av;
using Borvane.Client.Match.Texts;
using Borvane.Client.Match.Weapons;
using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using WQZ.Audio;

namespace Borvane.Client.Flow;

/// <summary>Checks that the content has all assets that only a client gets by name, such as controls, texts and sounds.</summary>
public sealed class ClientStartCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        report.Need<InputBindings>(assets, "controls");
        report.Need<WeaponUiRepository>(assets, "weapon_texts");
        report.Need<AbilityUiRepository>(assets, "ability_texts");
        report.Need<HeroClassClientRepository>(assets, "hero_class_texts");
        report.Need<DamageEvent>(assets, "damage_event");
        report.Need<NoiseEvent>(assets, "noise_event");
        report.Need<AttributeScriptableObject>(assets, "Zoom");
        report.Need<AbilityItemData>(assets, "grenade_default");
        report.Need<CharacterSounds>(assets, "character_sounds");
        report.Need<AudioMixer>(assets, "mixer");
        foreach (var sound in Enum.GetValues<Cue>().Select(Cues.IdOf).Concat(["village", "fountain", "storm", "armour_break"]))
            report.Need<AudioPlayerScriptableObject>(assets, sound);

        foreach (var family in Guns.FamilyNames)
            report.Need<WeaponFeel>(assets, family);

        // A world runs without a file of texts, and reads an existing one only when it needs the first text. So it is read here.
        assets.Text(World.Current.Translations.Language);
    }
}
