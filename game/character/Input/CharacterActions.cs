namespace Borvane.Game.Character;

/// <summary>The actions that an input source asks for in a tick.</summary>
[Flags]
public enum CharacterActions
{
    None = 0,
    Attack = 1,
    Reload = 2,

    /// <summary>Change to the slot that the record names.</summary>
    IsSwapping = 4,

    SupportAbility = 8,
    HeroAbility = 16,
    GadgetAbility = 32,

    /// <summary>The aim control is held.</summary>
    Aim = 64,

    CancelAim = 128,

    /// <summary>Aim assist chooses the direction.</summary>
    AimAssist = 256,
}

public enum AimControl
{
    /// <summary>Points at a place in the world, as with a mouse.</summary>
    TargetSelect = 0,

    /// <summary>Gives directions, as with sticks.</summary>
    Directional = 1,
}

/// <summary>Which ability the player is aiming with.</summary>
public enum AimAbilityType
{
    None = 0,
    WeaponAbility = 1,
    HeroAbility = 2,
    GadgetAbility = 3,
}

/// <summary>Which ability an on-screen button controls.</summary>
public enum TouchControlAbilityType
{
    WeaponAbility = 0,
    HeroAbility = 1,
    SupportAbility = 2,
    GadgetAbility = 3,
}

public enum ScrollWheelInput
{
    ScrollUp = 0,
    ScrollDown = 1,
}
