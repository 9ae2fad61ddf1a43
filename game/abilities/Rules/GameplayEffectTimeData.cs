namespace Borvane.Game.Abilities;

/// <summary>How long an effect still lasts, in seconds, and how long it lasts in all.</summary>
public readonly record struct GameplayEffectTimeData(float TimeRemaining, float TotalDuration);
