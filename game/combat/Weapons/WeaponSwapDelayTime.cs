namespace Borvane.Game.Combat;

/// <summary>Seconds for which a weapon that was just equipped can't be fired.</summary>
public readonly record struct WeaponSwapDelayTime(float TimeRemaining, float TotalDuration);
