using Borvane.Game.Abilities;
using Borvane.Game.Character;

namespace Borvane.Game.Combat;

/// <summary>Regains health until it is full. The dead regain none.</summary>
public sealed class GameplayCalculateRegen : GameplayCalculateModifier
{
    private readonly List<GameplayEffectContainer.ModifierContainer> emptyList = [];

    [Stored]
    private AttributeScriptableObject healthAttribute = null!;

    public override IList<GameplayEffectContainer.ModifierContainer> CalculateModifiers(float magnitude, GameplayEffectSpec geSpec)
    {
        if (geSpec.Source is not { } source || source.Get<PlayerEntity>() is not { } player)
            return emptyList;

        var gains = magnitude != 0 && source.CurrentOf(healthAttribute) > 0 && !source.AttributeComponent.IsAtMaxValue(healthAttribute);
        player.SetRegeneratingState(gains);
        return gains ? [new(healthAttribute, new(magnitude, 0, 0))] : emptyList;
    }
}
