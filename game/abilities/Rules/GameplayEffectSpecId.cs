namespace Borvane.Game.Abilities;

/// <summary>Tells apart the applications of one effect: the tick at which it was stored, and its number among its equals.</summary>
public readonly record struct GameplayEffectSpecId(uint Id, uint Index);
