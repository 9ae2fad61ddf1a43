namespace Borvane.Animation.Generated;

/// <summary>The hashes of the states of a match character's animator. Equal names on two layers have equal hashes.</summary>
public static class CharacterAnimatorStatesHash
{
    public static readonly int ANIMATOR_BASE_LAYER_STATE_LOCOMOTION = Animator.HashOf("Locomotion");
    public static readonly int ANIMATOR_BASE_LAYER_STATE_IDLE = Animator.HashOf("Idle");
    public static readonly int ANIMATOR_BASE_LAYER_STATE_ATTACK_STATIONARY = Animator.HashOf("Attack Stationary");
    public static readonly int ANIMATOR_BASE_LAYER_STATE_WEAPON_SWITCH = Animator.HashOf("Weapon Switch");
    public static readonly int ANIMATOR_BASE_LAYER_STATE_RELOAD = Animator.HashOf("Reload");
    public static readonly int ANIMATOR_BASE_LAYER_STATE_WEAPON_PICK_UP = Animator.HashOf("Weapon Pick Up");
    public static readonly int ANIMATOR_BASE_LAYER_STATE_WINDUP = Animator.HashOf("WindUp");
    public static readonly int ANIMATOR_BASE_LAYER_STATE_THROW = Animator.HashOf("Throw");
    public static readonly int ANIMATOR_UPPER_BODY_STATE_EMPTY = Animator.HashOf("Empty");
    public static readonly int ANIMATOR_UPPER_BODY_STATE_ATTACK_START = Animator.HashOf("Attack Start");
    public static readonly int ANIMATOR_UPPER_BODY_STATE_ATTACK_LOOP = Animator.HashOf("Attack Loop");
    public static readonly int ANIMATOR_UPPER_BODY_STATE_ATTACK_END = Animator.HashOf("Attack End");
    public static readonly int ANIMATOR_UPPER_BODY_STATE_DISCARD_WEAPON = Animator.HashOf("Discard Weapon");
    public static readonly int ANIMATOR_UPPER_BODY_STATE_PICK_UP_WEAPON = Animator.HashOf("Pick Up Weapon");
    public static readonly int ANIMATOR_UPPER_BODY_STATE_RETURN_WEAPON = Animator.HashOf("Return Weapon");
    public static readonly int ANIMATOR_UPPER_BODY_STATE_RETRIEVE_WEAPON = Animator.HashOf("Retrieve Weapon");
    public static readonly int ANIMATOR_UPPER_BODY_STATE_RELOAD_START = Animator.HashOf("Reload Start");
    public static readonly int ANIMATOR_UPPER_BODY_STATE_RELOAD_LOOP = Animator.HashOf("Reload Loop");
    public static readonly int ANIMATOR_UPPER_BODY_STATE_RELOAD_END = Animator.HashOf("Reload End");
    public static readonly int ANIMATOR_UPPER_BODY_STATE_WINDUP = Animator.HashOf("WindUp");
    public static readonly int ANIMATOR_UPPER_BODY_STATE_THROW = Animator.HashOf("Throw");
    public static readonly int ANIMATOR_FULL_BODY_IN_MATCH_STATE_EMPTY = Animator.HashOf("Empty");
    public static readonly int ANIMATOR_FULL_BODY_IN_MATCH_STATE_DODGE_ROLL = Animator.HashOf("Dodge Roll");
    public static readonly int ANIMATOR_FULL_BODY_IN_MATCH_STATE_CHARGE = Animator.HashOf("Charge");
    public static readonly int ANIMATOR_FULL_BODY_IN_MATCH_STATE_DASH = Animator.HashOf("Dash");
    public static readonly int ANIMATOR_FULL_BODY_IN_MATCH_STATE_FLYING_KICK = Animator.HashOf("Flying Kick");
    public static readonly int ANIMATOR_FULL_BODY_IN_MATCH_STATE_KNOCK_BACK = Animator.HashOf("Knock Back");
    public static readonly int ANIMATOR_FULL_BODY_IN_MATCH_STATE_STUN = Animator.HashOf("Stun");
    public static readonly int ANIMATOR_FULL_BODY_END_MATCH_STATE_EMPTY = Animator.HashOf("Empty");
    public static readonly int ANIMATOR_FULL_BODY_END_MATCH_STATE_DEATH = Animator.HashOf("Death");
    public static readonly int ANIMATOR_FULL_BODY_END_MATCH_STATE_VICTORY = Animator.HashOf("Victory");
    public static readonly int ANIMATOR_FULL_BODY_END_MATCH_STATE_DEFEAT = Animator.HashOf("Defeat");
}
