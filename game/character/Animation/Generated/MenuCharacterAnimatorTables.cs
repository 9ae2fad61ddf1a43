namespace Borvane.Animation.Generated;

/// <summary>The layer of a lobby hero's animator.</summary>
public static class MenuCharacterAnimatorLayers
{
    public const int BASE = 0;
}

/// <summary>The hashes of the states of a lobby hero's animator.</summary>
public static class MenuCharacterAnimatorStatesHash
{
    public static readonly int ANIMATOR_BASE_STATE_MENU_SIT = Animator.HashOf("Menu Sit");
    public static readonly int ANIMATOR_BASE_STATE_MENU_STAND = Animator.HashOf("Menu Stand");
    public static readonly int ANIMATOR_BASE_STATE_MENU_EMPTY = Animator.HashOf("Menu Empty");
}

/// <summary>The hashes of the parameters of a lobby hero's animator.</summary>
public static class MenuCharacterAnimatorParameterHash
{
    public static readonly int ANIMATOR_TRIGGER_PARAM_TRIGGER_SIT = Animator.HashOf("Trigger Sit");
    public static readonly int ANIMATOR_TRIGGER_PARAM_TRIGGER_STAND = Animator.HashOf("Trigger Stand");
}

/// <summary>The clip names in a lobby hero's state machine.</summary>
public static class MenuCharacterAnimationClipKeys
{
    public const string ANIMATION_CLIP_KEY_MENU_SIT = "empty_menu_sit";
    public const string ANIMATION_CLIP_KEY_MENU_STAND = "empty_menu_stand";
}
