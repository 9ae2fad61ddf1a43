namespace Borvane.Game.Character;

/// <summary>
/// Everything that players can do with their controls. Bindings refer to these actions. Their numbers must not change.
/// </summary>
public enum InputAction
{
    UIHorizontal = 0,
    UIVertical = 1,
    UISubmit = 2,
    UICancel = 3,
    Move_X = 4,
    Move_Y = 5,
    Aim_X = 6,
    Aim_Y = 7,
    UIOption = 8,
    UIAction = 9,
    Shoot = 10,
    Hero_Ability = 11,
    Ability_2 = 12,
    UIHome = 13,
    UILeftShoulder = 15,
    UILeftTrigger = 16,
    UIRightShoulder = 17,
    UIRightTrigger = 18,
    MoveRelativeX = 21,
    MoveRelativeZ = 22,
    AimX = 23,
    AimY = 24,
    MoveAbsoluteX = 25,
    MoveAbsoluteZ = 26,
    MoveAbsoluteY = 27,
    MoveRelativeY = 28,
    Ability_3 = 29,
    Reload = 31,
    SelectSlot1 = 32,
    SelectSlot2 = 33,
    MouseWheelUp = 42,
    MouseWheelDown = 43,
    Support_Ability = 44,
    Gadget_Ability = 47,
    Spectate_Previous = 48,
    Spectate_Next = 49,

    /// <summary>The aim stick is pushed.</summary>
    Aim = 50,

    Cancel_Aim = 51,

    /// <summary>Aim assist chooses the direction.</summary>
    Aim_Assist = 52,
}

/// <summary>What an action is for.</summary>
public enum InputCategory
{
    Default = 0,
    UI = 1,
    GamePlay = 2,
    FreeCam = 3,
}

/// <summary>Who holds the controls.</summary>
public enum InputPlayer
{
    Player0 = 0,

    /// <summary>The program itself, not a player.</summary>
    System = 9999999,
}

/// <summary>How the controls of a device are laid out.</summary>
public enum InputLayout
{
    Default = 0,
}
