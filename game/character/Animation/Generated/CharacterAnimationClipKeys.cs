namespace Borvane.Animation.Generated;

/// <summary>
/// The clip names in a match character's state machine. Each way to carry a weapon provides its own clips for them.
/// </summary>
public static class CharacterAnimationClipKeys
{
    public const string ANIMATION_CLIP_KEY_RUN = "empty_run";
    public const string ANIMATION_CLIP_KEY_RUN_BACK = "empty_run_back";
    public const string ANIMATION_CLIP_KEY_STRAFE_LEFT = "empty_strafe_left";
    public const string ANIMATION_CLIP_KEY_STRAFE_RIGHT = "empty_strafe_right";
    public const string ANIMATION_CLIP_KEY_IDLE = "empty_idle";
    public const string ANIMATION_CLIP_KEY_ATTACK_LOOP_STATIONARY = "empty_attack_loop_stationary";
    public const string ANIMATION_CLIP_KEY_WEAPON_SWITCH_RETRIEVE_STATIONARY = "empty_weapon_switch_retrieve_stationary";
    public const string ANIMATION_CLIP_KEY_RELOADING_LOOP_STATIONARY = "empty_reloading_loop_stationary";
    public const string ANIMATION_CLIP_KEY_WEAPON_PICK_UP_STATIONARY = "empty_weapon_pick_up_stationary";
    public const string ANIMATION_CLIP_KEY_WIND_UP_STATIONARY = "empty_wind_up_stationary";
    public const string ANIMATION_CLIP_KEY_GADGET_THROW_STATIONARY = "empty_gadget_throw_stationary";
    public const string ANIMATION_CLIP_KEY_ATTACK_START_STATIONARY = "empty_attack_start_stationary";
    public const string ANIMATION_CLIP_KEY_ATTACK_START_RUN_UPPER_BODY = "empty_attack_start_run_upper_body";
    public const string ANIMATION_CLIP_KEY_ATTACK_LOOP_RUN_UPPER_BODY = "empty_attack_loop_run_upper_body";
    public const string ANIMATION_CLIP_KEY_ATTACK_END_STATIONARY = "empty_attack_end_stationary";
    public const string ANIMATION_CLIP_KEY_ATTACK_END_RUN_UPPER_BODY = "empty_attack_end_run_upper_body";
    public const string ANIMATION_CLIP_KEY_WEAPON_DISCARD_STATIONARY = "empty_weapon_discard_stationary";
    public const string ANIMATION_CLIP_KEY_WEAPON_DISCARD_RUN_UPPER_BODY = "empty_weapon_discard_run_upper_body";
    public const string ANIMATION_CLIP_KEY_WEAPON_PICK_UP_RUN_UPPER_BODY = "empty_weapon_pick_up_run_upper_body";
    public const string ANIMATION_CLIP_KEY_WEAPON_SWITCH_RETURN_STATIONARY = "empty_weapon_switch_return_stationary";
    public const string ANIMATION_CLIP_KEY_WEAPON_SWITCH_RETURN_RUN_UPPER_BODY = "empty_weapon_switch_return_run_upper_body";
    public const string ANIMATION_CLIP_KEY_WEAPON_SWITCH_RETRIEVE_RUN_UPPER_BODY = "empty_weapon_switch_retrieve_run_upper_body";
    public const string ANIMATION_CLIP_KEY_RELOADING_START_STATIONARY = "empty_reloading_start_stationary";
    public const string ANIMATION_CLIP_KEY_RELOADING_START_RUN_UPPER_BODY = "empty_reloading_start_run_upper_body";
    public const string ANIMATION_CLIP_KEY_RELOADING_LOOP_RUN_UPPER_BODY = "empty_reloading_loop_run_upper_body";
    public const string ANIMATION_CLIP_KEY_RELOADING_END_STATIONARY = "empty_reloading_end_stationary";
    public const string ANIMATION_CLIP_KEY_RELOADING_END_RUN_UPPER_BODY = "empty_reloading_end_run_upper_body";
    public const string ANIMATION_CLIP_KEY_WIND_UP_RUN_UPPER_BODY = "empty_wind_up_run_upper_body";
    public const string ANIMATION_CLIP_KEY_GADGET_THROW_RUN_UPPER_BODY = "empty_gadget_throw_run_upper_body";
    public const string ANIMATION_CLIP_KEY_DODGE_ROLL = "empty_dodge_roll";
    public const string ANIMATION_CLIP_KEY_CHARGE = "empty_charge";
    public const string ANIMATION_CLIP_KEY_DASH = "empty_dash";
    public const string ANIMATION_CLIP_KEY_FLYING_KICK = "empty_flying_kick";
    public const string ANIMATION_CLIP_KEY_KNOCK_BACK = "empty_knock_back";
    public const string ANIMATION_CLIP_KEY_STUN = "empty_stun";
    public const string ANIMATION_CLIP_KEY_DEATH = "empty_death";
    public const string ANIMATION_CLIP_KEY_VICTORY = "empty_victory";
    public const string ANIMATION_CLIP_KEY_DEFEAT = "empty_defeat";
}
