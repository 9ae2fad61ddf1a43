namespace Borvane.Game.Abilities;

/// <summary>
/// Identifies an application of an effect by the tick in which it was stored and a number among those of the same effect.
/// </summary>
public readonly record struct GameplayEffectSpecId(uint Id, uint Index);
