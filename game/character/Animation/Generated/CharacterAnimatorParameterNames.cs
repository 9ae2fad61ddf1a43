namespace Borvane.Animation.Generated;

/// <summary>The names of the parameters of a match character's animator.</summary>
public static class CharacterAnimatorParameterNames
{
    public const string ANIMATOR_FLOAT_PARAM_VERTICAL_MOVEMENT = "Vertical Movement";
    public const string ANIMATOR_FLOAT_PARAM_HORIZONTAL_MOVEMENT = "Horizontal Movement";
    public const string ANIMATOR_INT_PARAM_CHARACTER_ACTION = "Character Action";
    public const string ANIMATOR_FLOAT_PARAM_MOVE_SPEED_MULTIPLIER = "Move Speed Multiplier";
    public const string ANIMATOR_FLOAT_PARAM_UPPER_BODY_MOVEMENT_BLEND = "Upper Body Movement Blend";
    public const string ANIMATOR_FLOAT_PARAM_ATTACK_LOWER_BODY_SPEED_MULTIPLIER = "Attack Lower Body Speed Multiplier";
    public const string ANIMATOR_FLOAT_PARAM_ATTACK_START_SPEED_MULTIPLIER = "Attack Start Speed Multiplier";
    public const string ANIMATOR_FLOAT_PARAM_ATTACK_LOOP_SPEED_MULTIPLIER = "Attack Loop Speed Multiplier";
    public const string ANIMATOR_FLOAT_PARAM_DODGE_ROLL_SPEED_MULTIPLIER = "Dodge Roll Speed Multiplier";
    public const string ANIMATOR_FLOAT_PARAM_THROW_SPEED_MULTIPLIER = "Throw Speed Multiplier";
    public const string ANIMATOR_FLOAT_PARAM_DEATH_ANIM = "Death Anim";
    public const string ANIMATOR_BOOL_PARAM_IS_DEAD = "Is Dead";
    public const string ANIMATOR_BOOL_PARAM_IS_MOVING = "Is Moving";
    public const string ANIMATOR_BOOL_PARAM_IS_ATTACKING = "Is Attacking";
    public const string ANIMATOR_BOOL_PARAM_IS_RELOADING = "Is Reloading";
    public const string ANIMATOR_BOOL_PARAM_IS_WINDING_UP = "Is Winding Up";
    public const string ANIMATOR_BOOL_PARAM_IS_CHARGING = "Is Charging";
    public const string ANIMATOR_TRIGGER_PARAM_TRIGGER_ATTACK = "Trigger Attack";
    public const string ANIMATOR_TRIGGER_PARAM_CANCEL_ATTACK = "Cancel Attack";
    public const string ANIMATOR_TRIGGER_PARAM_TRIGGER_WEAPON_PICK_UP = "Trigger Weapon Pick Up";
    public const string ANIMATOR_TRIGGER_PARAM_TRIGGER_WEAPON_SWITCH = "Trigger Weapon Switch";
    public const string ANIMATOR_TRIGGER_PARAM_TRIGGER_RELOAD = "Trigger Reload";
    public const string ANIMATOR_TRIGGER_PARAM_TRIGGER_DODGE_ROLL = "Trigger Dodge Roll";
    public const string ANIMATOR_TRIGGER_PARAM_TRIGGER_VICTORY = "Trigger Victory";
    public const string ANIMATOR_TRIGGER_PARAM_CANCEL_VICTORY = "Cancel Victory";
    public const string ANIMATOR_TRIGGER_PARAM_TRIGGER_DEFEAT = "Trigger Defeat";
    public const string ANIMATOR_TRIGGER_PARAM_TRIGGER_WIND_UP = "Trigger Wind Up";
    public const string ANIMATOR_TRIGGER_PARAM_TRIGGER_THROW = "Trigger Throw";
    public const string ANIMATOR_TRIGGER_PARAM_TRIGGER_CHARGE = "Trigger Charge";
}
