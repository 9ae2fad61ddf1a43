using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Game.Checks;

/// <summary>Checks that every move has a duration, and sets the state of the character that makes it.</summary>
public sealed class MovementAbilityCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        foreach (var move in assets.All<MovementAbilityScriptableObject>())
        {
            var cast = move.OnCastGameplayEffect;
            if (cast.GameplayEffect.DurationPolicy != DurationPolicy.HasDuration
                || !cast.GameplayEffectTags.GrantedTags.Any(tag => Enum.IsDefined(typeof(CharacterStates), tag.AssetName)))
                report.Error(move, "onCastGameplayEffect", "must have the duration of the move, and grant the tag of its state");

            if (move is { Counter: > 1, TimeBetweenAbilityActivation: <= 0 })
                report.Error(move, "timeBetweenAbilityActivation", "must be above 0 for a move that can be repeated");
        }
    }
}
