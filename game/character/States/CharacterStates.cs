namespace Borvane.Game.Character;

/// <summary>States of a character. It can be in several at a time.</summary>
[Flags]
public enum CharacterStates
{
    None = 0,
    SpawningIn = 1 << 0,
    Dead = 1 << 1,
    SpawningOut = 1 << 2,
    PickingUpWeapon = 1 << 5,
    SwitchingWeapon = 1 << 6,
    Reloading = 1 << 7,
    Attacking = 1 << 8,
    Invincible = 1 << 10,
    KnockedBack = 1 << 11,
    Stunned = 1 << 12,
    Burning = 1 << 13,
    WindingUpGadget = 1 << 14,
    ThrowGadget = 1 << 15,
    DodgeRolling = 1 << 20,
    Charging = 1 << 21,
    Dashing = 1 << 22,
    FlyingKicking = 1 << 23,
}
