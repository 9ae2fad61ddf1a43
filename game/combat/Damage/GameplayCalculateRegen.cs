using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>Regains health until it is full.</summary>
public sealed class GameplayCalculateRegen : GameplayCalculateModifier
{
    [Stored]
    internal AttributeScriptableObject healthAttribute = null!;

    public override IList<GameplayEffectContainer.ModifierContainer> CalculateModifiers(float magnitude, GameplayEffectSpec geSpec) =>
        throw new NotImplementedException();
}
