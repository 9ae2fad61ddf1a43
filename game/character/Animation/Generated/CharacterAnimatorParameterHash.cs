namespace Borvane.Animation.Generated;

/// <summary>The hashes of the parameters of a match character's animator.</summary>
public static class CharacterAnimatorParameterHash
{
    public static readonly int ANIMATOR_FLOAT_PARAM_VERTICAL_MOVEMENT = Animator.HashOf("Vertical Movement");
    public static readonly int ANIMATOR_FLOAT_PARAM_HORIZONTAL_MOVEMENT = Animator.HashOf("Horizontal Movement");
    public static readonly int ANIMATOR_INT_PARAM_CHARACTER_ACTION = Animator.HashOf("Character Action");
    public static readonly int ANIMATOR_FLOAT_PARAM_MOVE_SPEED_MULTIPLIER = Animator.HashOf("Move Speed Multiplier");
    public static readonly int ANIMATOR_FLOAT_PARAM_UPPER_BODY_MOVEMENT_BLEND = Animator.HashOf("Upper Body Movement Blend");
    public static readonly int ANIMATOR_FLOAT_PARAM_ATTACK_LOWER_BODY_SPEED_MULTIPLIER = Animator.HashOf("Attack Lower Body Speed Multiplier");
    public static readonly int ANIMATOR_FLOAT_PARAM_ATTACK_START_SPEED_MULTIPLIER = Animator.HashOf("Attack Start Speed Multiplier");
    public static readonly int ANIMATOR_FLOAT_PARAM_ATTACK_LOOP_SPEED_MULTIPLIER = Animator.HashOf("Attack Loop Speed Multiplier");
    public static readonly int ANIMATOR_FLOAT_PARAM_DODGE_ROLL_SPEED_MULTIPLIER = Animator.HashOf("Dodge Roll Speed Multiplier");
    public static readonly int ANIMATOR_FLOAT_PARAM_THROW_SPEED_MULTIPLIER = Animator.HashOf("Throw Speed Multiplier");
    public static readonly int ANIMATOR_FLOAT_PARAM_DEATH_ANIM = Animator.HashOf("Death Anim");
    public static readonly int ANIMATOR_BOOL_PARAM_IS_DEAD = Animator.HashOf("Is Dead");
    public static readonly int ANIMATOR_BOOL_PARAM_IS_MOVING = Animator.HashOf("Is Moving");
    public static readonly int ANIMATOR_BOOL_PARAM_IS_ATTACKING = Animator.HashOf("Is Attacking");
    public static readonly int ANIMATOR_BOOL_PARAM_IS_RELOADING = Animator.HashOf("Is Reloading");
    public static readonly int ANIMATOR_BOOL_PARAM_IS_WINDING_UP = Animator.HashOf("Is Winding Up");
    public static readonly int ANIMATOR_BOOL_PARAM_IS_CHARGING = Animator.HashOf("Is Charging");
    public static readonly int ANIMATOR_BOOL_PARAM_IS_DASHING = Animator.HashOf("Is Dashing");
    public static readonly int ANIMATOR_BOOL_PARAM_IS_FLYING_KICKING = Animator.HashOf("Is Flying Kicking");
    public static readonly int ANIMATOR_BOOL_PARAM_IS_KNOCK_BACK = Animator.HashOf("Is Knock Back");
    public static readonly int ANIMATOR_BOOL_PARAM_IS_STUN = Animator.HashOf("Is Stun");
    public static readonly int ANIMATOR_TRIGGER_PARAM_TRIGGER_ATTACK = Animator.HashOf("Trigger Attack");
    public static readonly int ANIMATOR_TRIGGER_PARAM_CANCEL_ATTACK = Animator.HashOf("Cancel Attack");
    public static readonly int ANIMATOR_TRIGGER_PARAM_TRIGGER_WEAPON_PICK_UP = Animator.HashOf("Trigger Weapon Pick Up");
    public static readonly int ANIMATOR_TRIGGER_PARAM_TRIGGER_WEAPON_SWITCH = Animator.HashOf("Trigger Weapon Switch");
    public static readonly int ANIMATOR_TRIGGER_PARAM_TRIGGER_RELOAD = Animator.HashOf("Trigger Reload");
    public static readonly int ANIMATOR_TRIGGER_PARAM_TRIGGER_DODGE_ROLL = Animator.HashOf("Trigger Dodge Roll");
    public static readonly int ANIMATOR_TRIGGER_PARAM_TRIGGER_VICTORY = Animator.HashOf("Trigger Victory");
    public static readonly int ANIMATOR_TRIGGER_PARAM_CANCEL_VICTORY = Animator.HashOf("Cancel Victory");
    public static readonly int ANIMATOR_TRIGGER_PARAM_TRIGGER_DEFEAT = Animator.HashOf("Trigger Defeat");
    public static readonly int ANIMATOR_TRIGGER_PARAM_TRIGGER_WIND_UP = Animator.HashOf("Trigger Wind Up");
    public static readonly int ANIMATOR_TRIGGER_PARAM_TRIGGER_THROW = Animator.HashOf("Trigger Throw");
    public static readonly int ANIMATOR_TRIGGER_PARAM_TRIGGER_CHARGE = Animator.HashOf("Trigger Charge");
    public static readonly int ANIMATOR_TRIGGER_PARAM_TRIGGER_FLYING_KICK = Animator.HashOf("Trigger Flying Kick");
    public static readonly int ANIMATOR_TRIGGER_PARAM_TRIGGER_DASH = Animator.HashOf("Trigger Dash");
    public static readonly int ANIMATOR_TRIGGER_PARAM_TRIGGER_KNOCK_BACK = Animator.HashOf("Trigger Knock Back");
    public static readonly int ANIMATOR_TRIGGER_PARAM_TRIGGER_STUN = Animator.HashOf("Trigger Stun");
}
