using static Borvane.Animation.Generated.CharacterAnimationClipKeys;
using static Borvane.Animation.Generated.CharacterAnimatorBlendTreeMotionTimeScale;

namespace Borvane.Animation;

/// <summary>
/// The state machine of a character's animator. Legs and arms have separate layers, so that a character can run and reload; moves
/// and the end of a match use the whole body. The clips here are only names: each way to carry a weapon provides its own.
/// </summary>
public static class CharacterMachine
{
    public static readonly AnimatorMachine Machine = Build();

    private static AnimatorMachine Build()
    {
        var machine = new AnimatorMachine();
        AddParameters(machine);
        AddLegs(machine.AddLayer("Base Layer"));
        AddArms(machine.AddLayer("Upper Body", Body.UpperBones));
        AddMoves(machine.AddLayer("Full Body In Match"));
        AddEnds(machine.AddLayer("Full Body End Match"));
        return machine;
    }

    private static void AddParameters(AnimatorMachine machine)
    {
        machine.AddFloat("Vertical Movement");
        machine.AddFloat("Horizontal Movement");
        machine.AddInt("Character Action");
        machine.AddFloat("Move Speed Multiplier", 1);
        machine.AddFloat("Upper Body Movement Blend");
        machine.AddFloat("Attack Lower Body Speed Multiplier", 1);
        machine.AddFloat("Attack Start Speed Multiplier", 1);
        machine.AddFloat("Attack Loop Speed Multiplier", 1);
        machine.AddFloat("Dodge Roll Speed Multiplier", 1);
        machine.AddFloat("Throw Speed Multiplier", 1);
        machine.AddFloat("Death Anim");
        foreach (var name in (ReadOnlySpan<string>)[
            "Is Dead", "Is Moving", "Is Attacking", "Is Reloading", "Is Winding Up"])
            machine.AddBool(name);

        foreach (var name in (ReadOnlySpan<string>)[
            "Trigger Attack", "Cancel Attack", "Trigger Weapon Pick Up", "Trigger Weapon Switch", "Trigger Reload", "Trigger Dodge Roll",
            "Trigger Victory", "Cancel Victory", "Trigger Defeat", "Trigger Wind Up", "Trigger Throw"])
            machine.AddTrigger(name);

        foreach (var move in FullBodyMove.All)
        {
            machine.AddBool(move.Flag);
            machine.AddTrigger(move.Trigger);
        }
    }

    /// <summary>
    /// While the character stands still, its legs take part in the action of its arms. While it runs, they just run.
    /// </summary>
    private static void AddLegs(AnimatorLayer legs)
    {
        var idle = legs.Add("Idle", legs.Clip(ANIMATION_CLIP_KEY_IDLE));
        var run = legs.Add("Locomotion", Motion.Around("Horizontal Movement", "Vertical Movement",
            new(legs.Clip(ANIMATION_CLIP_KEY_RUN), Vector2.UnitY, ANIMATOR_BASE_LAYER_STATE_LOCOMOTION_BLEND_TREE_RUN_TIME_SCALE),
            new(legs.Clip(ANIMATION_CLIP_KEY_RUN_BACK), -Vector2.UnitY, ANIMATOR_BASE_LAYER_STATE_LOCOMOTION_BLEND_TREE_RUN_BACK_TIME_SCALE),
            new(legs.Clip(ANIMATION_CLIP_KEY_STRAFE_LEFT), -Vector2.UnitX, ANIMATOR_BASE_LAYER_STATE_LOCOMOTION_BLEND_TREE_STRAFE_LEFT_TIME_SCALE),
            new(legs.Clip(ANIMATION_CLIP_KEY_STRAFE_RIGHT), Vector2.UnitX, ANIMATOR_BASE_LAYER_STATE_LOCOMOTION_BLEND_TREE_STRAFE_RIGHT_TIME_SCALE)),
            speed: "Move Speed Multiplier");
        var attack = legs.Add("Attack Stationary", legs.Clip(ANIMATION_CLIP_KEY_ATTACK_LOOP_STATIONARY), "Attack Lower Body Speed Multiplier");
        var change = legs.Add("Weapon Switch", legs.Clip(ANIMATION_CLIP_KEY_WEAPON_SWITCH_RETRIEVE_STATIONARY));
        var reload = legs.Add("Reload", legs.Clip(ANIMATION_CLIP_KEY_RELOADING_LOOP_STATIONARY));
        var pickUp = legs.Add("Weapon Pick Up", legs.Clip(ANIMATION_CLIP_KEY_WEAPON_PICK_UP_STATIONARY));
        var windUp = legs.Add("WindUp", legs.Clip(ANIMATION_CLIP_KEY_WIND_UP_STATIONARY));
        var hurl = legs.Add("Throw", legs.Clip(ANIMATION_CLIP_KEY_GADGET_THROW_STATIONARY), "Throw Speed Multiplier");

        legs.ToFromAnywhere(run, 0.12f).When("Is Moving");
        foreach (var (state, action) in (ReadOnlySpan<(AnimatorState, CharacterUpperBodyAction)>)[
            (idle, CharacterUpperBodyAction.None), (attack, CharacterUpperBodyAction.Attack), (pickUp, CharacterUpperBodyAction.WeaponPickUp),
            (change, CharacterUpperBodyAction.WeaponSwitch), (reload, CharacterUpperBodyAction.Reload),
            (windUp, CharacterUpperBodyAction.GadgetWindUp), (hurl, CharacterUpperBodyAction.GadgetThrow)])
            legs.ToFromAnywhere(state, 0.15f).Unless("Is Moving").When("Character Action", (int)action);
    }

    private static void AddArms(AnimatorLayer arms)
    {
        AnimatorState Add(string name, string standing, string running, string? speed = null, float pace = 1) =>
            arms.Add(name, Motion.Between("Upper Body Movement Blend", arms.Clip(standing), arms.Clip(running)), speed, pace);

        var empty = arms.Add("Empty");
        var attack = Add(
            "Attack Start",
            ANIMATION_CLIP_KEY_ATTACK_START_STATIONARY,
            ANIMATION_CLIP_KEY_ATTACK_START_RUN_UPPER_BODY,
            "Attack Start Speed Multiplier");
        // A little slower than the rate of fire: each shot restarts the clip before it would loop by itself.
        var shots = Add(
            "Attack Loop",
            ANIMATION_CLIP_KEY_ATTACK_LOOP_STATIONARY,
            ANIMATION_CLIP_KEY_ATTACK_LOOP_RUN_UPPER_BODY,
            "Attack Loop Speed Multiplier",
            pace: 0.85f);
        var lower = Add("Attack End", ANIMATION_CLIP_KEY_ATTACK_END_STATIONARY, ANIMATION_CLIP_KEY_ATTACK_END_RUN_UPPER_BODY);
        var discard = Add("Discard Weapon", ANIMATION_CLIP_KEY_WEAPON_DISCARD_STATIONARY, ANIMATION_CLIP_KEY_WEAPON_DISCARD_RUN_UPPER_BODY);
        var pickUp = Add("Pick Up Weapon", ANIMATION_CLIP_KEY_WEAPON_PICK_UP_STATIONARY, ANIMATION_CLIP_KEY_WEAPON_PICK_UP_RUN_UPPER_BODY);
        var putAway = Add("Return Weapon", ANIMATION_CLIP_KEY_WEAPON_SWITCH_RETURN_STATIONARY, ANIMATION_CLIP_KEY_WEAPON_SWITCH_RETURN_RUN_UPPER_BODY);
        var takeOut = Add("Retrieve Weapon", ANIMATION_CLIP_KEY_WEAPON_SWITCH_RETRIEVE_STATIONARY, ANIMATION_CLIP_KEY_WEAPON_SWITCH_RETRIEVE_RUN_UPPER_BODY);
        var reload = Add("Reload Start", ANIMATION_CLIP_KEY_RELOADING_START_STATIONARY, ANIMATION_CLIP_KEY_RELOADING_START_RUN_UPPER_BODY);
        var reloading = Add("Reload Loop", ANIMATION_CLIP_KEY_RELOADING_LOOP_STATIONARY, ANIMATION_CLIP_KEY_RELOADING_LOOP_RUN_UPPER_BODY);
        var reloaded = Add("Reload End", ANIMATION_CLIP_KEY_RELOADING_END_STATIONARY, ANIMATION_CLIP_KEY_RELOADING_END_RUN_UPPER_BODY);
        var windUp = Add("WindUp", ANIMATION_CLIP_KEY_WIND_UP_STATIONARY, ANIMATION_CLIP_KEY_WIND_UP_RUN_UPPER_BODY);
        var hurl = Add("Throw", ANIMATION_CLIP_KEY_GADGET_THROW_STATIONARY, ANIMATION_CLIP_KEY_GADGET_THROW_RUN_UPPER_BODY, "Throw Speed Multiplier");

        foreach (var state in (ReadOnlySpan<AnimatorState>)[attack, shots, lower])
        {
            state.To(putAway).When("Cancel Attack").When("Trigger Weapon Switch");
            state.To(discard).When("Cancel Attack").When("Trigger Weapon Pick Up");
            state.To(empty).When("Cancel Attack");
            state.To(shots, 0.03f).When("Trigger Attack");
        }

        attack.To(shots, 0.03f).After();
        shots.To(lower, 0.05f).After().Unless("Is Attacking");
        lower.To(empty, 0.15f).After();
        discard.To(pickUp).After();
        pickUp.To(empty, 0.15f).After();
        putAway.To(takeOut, 0.05f).After();
        takeOut.To(empty, 0.15f).After();
        reload.To(reloading).After();
        reloading.To(reloaded).Unless("Is Reloading");
        reloaded.To(empty, 0.15f).After();
        windUp.To(hurl, 0.05f).When("Trigger Throw");
        windUp.To(empty, 0.15f).Unless("Is Winding Up");
        hurl.To(empty, 0.15f).After();

        arms.ToFromAnywhere(discard).When("Trigger Weapon Pick Up");
        arms.ToFromAnywhere(putAway).When("Trigger Weapon Switch");
        arms.ToFromAnywhere(attack, 0.05f).When("Trigger Attack");
        arms.ToFromAnywhere(reload).When("Trigger Reload");
        arms.ToFromAnywhere(hurl, 0.05f).When("Trigger Throw");
        arms.ToFromAnywhere(windUp).When("Trigger Wind Up");
    }

    private static void AddMoves(AnimatorLayer moves)
    {
        var empty = moves.Add("Empty");
        var roll = moves.Add("Dodge Roll", moves.Clip(ANIMATION_CLIP_KEY_DODGE_ROLL), "Dodge Roll Speed Multiplier");
        moves.ToFromAnywhere(roll, 0.05f).When("Trigger Dodge Roll");
        roll.To(empty).After();
        foreach (var move in FullBodyMove.All)
        {
            var state = moves.Add(move.Name, moves.Clip(move.Clip));
            moves.ToFromAnywhere(state, 0.06f).When(move.Trigger);
            state.To(empty, 0.15f).Unless(move.Flag);
        }
    }

    private static void AddEnds(AnimatorLayer ends)
    {
        var empty = ends.Add("Empty");
        var death = ends.Add("Death", ends.Clip(ANIMATION_CLIP_KEY_DEATH));
        var victory = ends.Add("Victory", ends.Clip(ANIMATION_CLIP_KEY_VICTORY));
        var defeat = ends.Add("Defeat", ends.Clip(ANIMATION_CLIP_KEY_DEFEAT));
        ends.ToFromAnywhere(death).When("Is Dead");
        ends.ToFromAnywhere(victory, 0.2f).When("Trigger Victory");
        ends.ToFromAnywhere(defeat, 0.2f).When("Trigger Defeat");
        death.To(empty).Unless("Is Dead");
        victory.To(empty, 0.2f).When("Cancel Victory");
    }
}
