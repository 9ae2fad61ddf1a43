using Borvane.Client.Av;
using Borvane.Client.Match.Cameras;
using Borvane.Client.Match.Effects;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;

namespace Borvane.Client.Match.Characters;

/// <summary>Dresses every character that comes into the match: what is only seen stands in no template that the server has too.</summary>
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
        // One from the pool has kept its clothes.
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
