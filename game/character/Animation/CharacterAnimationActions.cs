namespace Borvane.Animation;

/// <summary>Actions of a character's arms.</summary>
public enum CharacterUpperBodyAction
{
    None = 0,
    Attack = 1,
    WeaponPickUp = 2,
    WeaponSwitch = 3,
    Reload = 4,
    GadgetWindUp = 5,
    GadgetThrow = 6,
}

/// <summary>Actions that use a character's whole body during a match.</summary>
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

/// <summary>Actions that use a character's whole body when its match is over.</summary>
public enum CharacterFullBodyEndMatchAction
{
    None = 0,
    Death = 1,
    Victory = 2,
}

/// <summary>The phase of an action.</summary>
public enum AnimationSubState
{
    None = 0,
    Start = 1,
    Charge = 2,
    Loop = 3,
    End = 4,
}

public readonly record struct CharacterUpperBodyActionAnimationSubState(
    CharacterUpperBodyAction CharacterAction, AnimationSubState AnimationSubState);

public readonly record struct CharacterFullBodyInMatchActionAnimationSubState(
    CharacterFullBodyInMatchAction CharacterAction, AnimationSubState AnimationSubState);

public readonly record struct CharacterFullBodyEndMatchActionAnimationSubState(
    CharacterFullBodyEndMatchAction CharacterAction, AnimationSubState AnimationSubState);
