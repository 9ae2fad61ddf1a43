namespace Borvane.Animation.Generated;

/// <summary>The layer of a lobby hero's animator.</summary>
public static class MenuCharacterAnimatorLayers
{
    public const int BASE = 0;
}

/// <summary>Under which numbers a lobby hero's animator knows its states.</summary>
public static class MenuCharacterAnimatorStatesHash
{
    public static readonly int ANIMATOR_BASE_STATE_MENU_SIT = Animator.HashOf("Menu Sit");
    public static readonly int ANIMATOR_BASE_STATE_MENU_STAND = Animator.HashOf("Menu Stand");
    public static readonly int ANIMATOR_BASE_STATE_MENU_EMPTY = Animator.HashOf("Menu Empty");
}

/// <summary>Under which numbers a lobby hero's animator knows its parameters.</summary>
public static class MenuCharacterAnimatorParameterHash
{
    public static readonly int ANIMATOR_TRIGGER_PARAM_TRIGGER_SIT = Animator.HashOf("Trigger Sit");
    public static readonly int ANIMATOR_TRIGGER_PARAM_TRIGGER_STAND = Animator.HashOf("Trigger Stand");
}

/// <summary>The clips of a lobby hero's machine, which each hero class replaces by its own.</summary>
public static class MenuCharacterAnimationClipKeys
{
    public const string ANIMATION_CLIP_KEY_MENU_SIT = "empty_menu_sit";
    public const string ANIMATION_CLIP_KEY_MENU_STAND = "empty_menu_stand";
}
