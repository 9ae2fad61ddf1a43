namespace Borvane.Animation;

/// <summary>What takes a character's whole body during a match.</summary>
public enum CharacterFullBodyInMatchAction
{
    None = 0,
    DodgeRoll = 1,
    Charge = 2,
    Dash = 3,
    FlyingKick = 4,
    KnockBack = 5,
    Stun = 6,
}
