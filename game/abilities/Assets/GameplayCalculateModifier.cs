namespace Borvane.Game.Abilities;

/// <summary>Calculates the modifiers of an effect in code.</summary>
public abstract class GameplayCalculateModifier : DataAsset
{
    public abstract IList<GameplayEffectContainer.ModifierContainer> CalculateModifiers(float magnitude, GameplayEffectSpec geSpec);
}
