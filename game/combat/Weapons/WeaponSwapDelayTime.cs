namespace Borvane.Game.Combat;

/// <summary>How long a weapon that was just taken up can't be fired.</summary>
public readonly record struct WeaponSwapDelayTime(float TimeRemaining, float TotalDuration);
