using Borvane.Client.Av;
using Borvane.Client.Match.Cameras;
using Borvane.Client.Match.Effects;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;

namespace Borvane.Client.Match.Characters;

/// <summary>
/// Adds the figure, the effects and the sounds to every character in the match. They are not in the character's template, because
/// the server uses that too.
/// </summary>
public sealed class Wardrobe : Component
{
    protected override void Created()
    {
        var characters = ServiceLocator.Resolve<InstancesManager<PlayerEntity>>().Instances;
        characters.Added.Listen(this, added => Dress(added.Value));
        foreach (var character in characters)
            Dress(character);
    }

    private static void Dress(PlayerEntity character)
    {
        // A character from the pool has them already.
        if (character.Get<CharacterVisual>() is not null)
            return;

        character.Object.Add(new CharacterVisual());
        character.Object.Add(new UnderRoof());
        character.Object.Add(new MoveEffects());
        var assets = character.World.Assets;
        character.Object.Add(new CharacterAudio
        {
            Sounds = assets.Get<CharacterSounds>("character_sounds"),
            DamageEvent = assets.Get<DamageEvent>("damage_event"),
        });
    }
}
