using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Mixed.Character;
using static Borvane.Animation.Generated.CharacterAnimationClipKeys;
using static Borvane.Animation.Generated.CharacterAnimatorLayers;
using static Borvane.Animation.Generated.CharacterAnimatorParameterHash;
using static Borvane.Animation.Generated.CharacterAnimatorStatesHash;
using AnimatorUtility = Borvane.Game.Core.AnimatorUtility;

namespace Borvane.Animation;

/// <summary>Drives the animator from the input of each tick and from the character's states.</summary>
public sealed partial class CharacterAnimator
{
    /// <summary>How fast the legs turn to another direction, in parameter units a second.</summary>
    private const float LOCOMOTION_BLEND_SPEED = 20;

    private static readonly int[] attackingAnimatorStateHashes =
        [ANIMATOR_UPPER_BODY_STATE_ATTACK_START, ANIMATOR_UPPER_BODY_STATE_ATTACK_LOOP, ANIMATOR_UPPER_BODY_STATE_ATTACK_END];

    private static readonly int[] windupAnimatorStateHashes = [ANIMATOR_UPPER_BODY_STATE_WINDUP];
    private static readonly int[] throwAnimatorStateHashes = [ANIMATOR_UPPER_BODY_STATE_THROW];

    private readonly ReactiveProperty<(WeaponAbilityScriptableObject Weapon, AnimatorController Controller)?> weaponAbilityData = new(null);
    private readonly ReactiveProperty<float> verticalMovement = new();
    private readonly ReactiveProperty<float> horizontalMovement = new();
    private readonly ReactiveProperty<float> upperBodyMovementBlend = new();
    private readonly ReactiveProperty<float> lowerBodyAttackSpeedMultiplier = new();
    private readonly ReactiveProperty<bool> isMoving = new();
    private readonly ReactiveProperty<bool> isPlayingMovingAnimation = new();
    private readonly ReactiveProperty<bool> isAttacking = new();
    private readonly ReactiveProperty<bool> isWindingUpGadget = new();
    private readonly ReactiveProperty<bool> isThrowingGadget = new();
    private readonly List<(AnimationClip Base, AnimationClip? Clip)> animatorOverrides = [];

    /// <summary>Called once per tick, with the tick's input, on the peer that drives the animator.</summary>
    public void UpdateAnimator(in InputData inputData)
    {
        UpdateLocomotionParameters(inputData.MoveHorizontal, inputData.MoveVertical);
        UpdateUpperBodyMovementBlend();
        isAttacking.Value = life.IsWeaponAbilityFullAuto
            && inputData.IsAttacking
            && !playerEntity.IsReloading.Value
            && !playerEntity.IsSwitchingWeapon.Value
            && weaponManager.IsWeaponAbilityActive
            && !weaponManager.IsReloadAbilityActive
            && !playerEntity.IsWindingUpGadget.Value
            && !playerEntity.IsThrowingGadget.Value;
        isWindingUpGadget.Value = !isAttacking.Value && gadgetManager.IsGadgetAbilityWindingUp;
        isThrowingGadget.Value = !isAttacking.Value && !isWindingUpGadget.Value && gadgetManager.IsGadgetAbilityActive;
        if (isAttacking.Value && MustBegin(attackingAnimatorStateHashes))
            TriggerAttack();
        else if (isWindingUpGadget.Value && MustBegin(windupAnimatorStateHashes))
            TriggerWindUp();
        else if (isThrowingGadget.Value && MustBegin(throwAnimatorStateHashes))
            TriggerThrow();
    }

    /// <summary>
    /// Sets a speed so that a clip takes the given number of seconds. Without a clip or a duration, the clip plays at its own
    /// speed.
    /// </summary>
    public void ScaleAnimationToDuration(
        string animationClipName, int speedMultiplierParameterHash, AnimatorController? overrideController, float targetDuration)
    {
        var speed = 1f;
        if (targetDuration > 0 && TryGetAnimatorOverrideControllerClipDuration(overrideController, animationClipName, out var length))
            speed = length / targetDuration;

        animator.SetFloat(speedMultiplierParameterHash, speed);
    }

    /// <summary>Returns the length in seconds of the clip that plays under a name.</summary>
    public bool TryGetAnimatorOverrideControllerClipDuration(AnimatorController? overrideController, string animationClipName, out float animationClipDuration)
    {
        animationClipDuration = 0;
        animatorOverrides.Clear();
        overrideController?.GetOverrides(animatorOverrides);
        foreach (var (named, clip) in animatorOverrides)
        {
            if (named.Name != animationClipName)
                continue;

            animationClipDuration = clip?.Length ?? 0;
            return clip is not null;
        }

        return false;
    }

    private static float LerpTo(float current, float target, float speed) =>
        Numbers.NearlyEqual(current, target) ? target : Numbers.MoveTowards(current, target, speed * World.Current.Clock.Delta);

    private void TakeUpWeapon(WeaponAbilityScriptableObject? weapon)
    {
        if (weapon is null || ControllerSetting.GetRuntimeAnimatorController(HeroType.Commando, weapon.WeaponEquipCategory) is not { } controller)
            return;

        weaponAbilityData.Value = (weapon, controller);
        animator.Controller = controller;
    }

    private void UpdateLocomotionParameters(float horizontal, float vertical)
    {
        // The initial speed is not a change, so no event reports it.
        if (!life.HasMoveSpeed && playerEntity.CharacterControl.MoveSpeed is > 0 and var speed)
            UpdateMoveSpeedMultiplier(speed);

        isMoving.Value = !Numbers.NearlyEqual(horizontal, 0) || !Numbers.NearlyEqual(vertical, 0);
        isPlayingMovingAnimation.Value = isMoving.Value
            && currentFullBodyInMatchAction.Value == CharacterFullBodyInMatchAction.None
            && currentFullBodyEndMatchAction.Value == CharacterFullBodyEndMatchAction.None;
        var direction = isMoving.Value ? new Vector3(horizontal, 0, vertical).Unit() : Vector3.Zero;
        var ahead = Vector3.Dot(direction, Object.Forward);
        (life.TargetVerticalMovement, life.TargetHorizontalMovement) = MathF.Abs(ahead) >= 0.5f
            ? (ahead >= 0 ? 1 : -1, 0)
            : (0, Vector3.Dot(direction, Object.Right) >= 0 ? 1 : -1);
        verticalMovement.Value = LerpTo(verticalMovement.Value, life.TargetVerticalMovement, LOCOMOTION_BLEND_SPEED);
        horizontalMovement.Value = LerpTo(horizontalMovement.Value, life.TargetHorizontalMovement, LOCOMOTION_BLEND_SPEED);
    }

    /// <summary>Sets how far the legs are blended into running.</summary>
    private void UpdateUpperBodyMovementBlend()
    {
        var runs = animator.GetState(BASE_LAYER).Hash == ANIMATOR_BASE_LAYER_STATE_LOCOMOTION;
        var blend = runs ? 1f : 0;
        if (animator.IsInTransition(BASE_LAYER) && AnimatorUtility.IsTransitioningTo(animator, BASE_LAYER, ANIMATOR_BASE_LAYER_STATE_LOCOMOTION) != runs)
            blend = runs ? 1 - animator.GetTransition(BASE_LAYER).Progress : animator.GetTransition(BASE_LAYER).Progress;

        upperBodyMovementBlend.Value = blend;
    }

    /// <summary>
    /// Returns whether an action has to be triggered: none of its states is playing, and its first one isn't about to.
    /// </summary>
    private bool MustBegin(int[] states) =>
        !AnimatorUtility.IsPlaying(animator, UPPER_BODY, states) && !AnimatorUtility.IsTransitioningTo(animator, UPPER_BODY, states[0]);

    private void InitializeOwner(CompositeDisposable group)
    {
        dodgeRollAbility = abilityRepository?.GetMovementAbilityData(CharacterFullBodyInMatchAction.DodgeRoll) as DodgeRollAbilityScriptableObject;
        weaponAbilityData.Listen(this, group, ScaleToWeapon);
        gadgetManager.GadgetAbility.Listen(this, group, gadget =>
        {
            if (gadget is GadgetProjectileAbilityScriptableObject thrown)
            {
                ScaleAnimationToDuration(
                    ANIMATION_CLIP_KEY_GADGET_THROW_STATIONARY,
                    ANIMATOR_FLOAT_PARAM_THROW_SPEED_MULTIPLIER,
                    ControllerSetting.GetRuntimeAnimatorController(HeroType.Commando, WeaponEquipCategory.OneHanded),
                    thrown.ThrowingAnimationDuration);
            }
        });
        playerEntity.IsAlive.CombineLatest(playerEntity.HasVictory, (alive, victory) => !alive && !victory).WhereTrue()
            .Listen(this, group, _ => CleanupVfx());
        playerEntity.IsPickingUpWeapon.WhereTrue().Listen(this, group, _ => ChangeWeapon(ANIMATOR_TRIGGER_PARAM_TRIGGER_WEAPON_PICK_UP));
        characterInventory.CurrentSelectedSlotIndex.Listen(this, group, _ => ChangeWeapon(ANIMATOR_TRIGGER_PARAM_TRIGGER_WEAPON_SWITCH));
        playerEntity.IsDodgeRolling.WhereTrue().Listen(this, group, _ => NetworkAnimator.SetTrigger(ANIMATOR_TRIGGER_PARAM_TRIGGER_DODGE_ROLL));
        BindAction(playerEntity.IsReloading, ANIMATOR_BOOL_PARAM_IS_RELOADING, ANIMATOR_TRIGGER_PARAM_TRIGGER_RELOAD, group);
        foreach (var move in FullBodyMove.All)
            BindAction(playerEntity.CharacterStateManager.Watch(move.While), Animator.HashOf(move.Flag), Animator.HashOf(move.Trigger), group);

        Bind(verticalMovement, ANIMATOR_FLOAT_PARAM_VERTICAL_MOVEMENT, group);
        Bind(horizontalMovement, ANIMATOR_FLOAT_PARAM_HORIZONTAL_MOVEMENT, group);
        Bind(upperBodyMovementBlend, ANIMATOR_FLOAT_PARAM_UPPER_BODY_MOVEMENT_BLEND, group);
        Bind(lowerBodyAttackSpeedMultiplier, ANIMATOR_FLOAT_PARAM_ATTACK_LOWER_BODY_SPEED_MULTIPLIER, group);
        Bind(isMoving, ANIMATOR_BOOL_PARAM_IS_MOVING, group);
        Bind(isAttacking, ANIMATOR_BOOL_PARAM_IS_ATTACKING, group);
        Bind(isWindingUpGadget, ANIMATOR_BOOL_PARAM_IS_WINDING_UP, group);

        void ShowShot(WeaponAbilitySpec spec) => TriggerAttack();
        weaponManager.OnFired += ShowShot;
        group.Add(Disposable.Create(() => weaponManager.OnFired -= ShowShot));
        World.LateUpdates.Listen(this, group, _ => FollowUpperBody());
    }

    private void ScaleToWeapon((WeaponAbilityScriptableObject Weapon, AnimatorController Controller)? data)
    {
        if (data is not var (weapon, controller))
            return;

        life.IsWeaponAbilityFullAuto = weapon.FiringType == FiringType.FullAutomatic;
        ScaleAnimationToDuration(
            ANIMATION_CLIP_KEY_ATTACK_START_STATIONARY,
            ANIMATOR_FLOAT_PARAM_ATTACK_START_SPEED_MULTIPLIER,
            controller,
            weapon.WeaponWindUpDelay);
        ScaleAnimationToDuration(
            ANIMATION_CLIP_KEY_ATTACK_LOOP_STATIONARY,
            ANIMATOR_FLOAT_PARAM_ATTACK_LOOP_SPEED_MULTIPLIER,
            controller,
            life.IsWeaponAbilityFullAuto ? 1 / weapon.FireRate : weapon.Cooldown?.GameplayEffect.DurationMultiplier ?? 0);
        if (dodgeRollAbility?.OnCastGameplayEffect.GameplayEffect.DurationMultiplier is { } seconds)
            ScaleAnimationToDuration(ANIMATION_CLIP_KEY_DODGE_ROLL, ANIMATOR_FLOAT_PARAM_DODGE_ROLL_SPEED_MULTIPLIER, controller, seconds);
    }

    private void ChangeWeapon(int trigger)
    {
        CancelAttack();
        NetworkAnimator.SetTrigger(trigger);
    }

    private void BindAction(IObservable<bool> source, int flag, int trigger, CompositeDisposable group) => source.Listen(this, group, value =>
    {
        animator.SetBool(flag, value);
        if (value)
            NetworkAnimator.SetTrigger(trigger);
    });

    /// <summary>Starts with the value that the animator has, then writes changes to it.</summary>
    private void Bind(ReactiveProperty<float> source, int parameter, CompositeDisposable group)
    {
        source.Value = animator.GetFloat(parameter);
        source.Listen(this, group, value => animator.SetFloat(parameter, value));
    }

    /// <inheritdoc cref="Bind(ReactiveProperty{float}, int, CompositeDisposable)"/>
    private void Bind(ReactiveProperty<bool> source, int parameter, CompositeDisposable group)
    {
        source.Value = animator.GetBool(parameter);
        source.Listen(this, group, value => animator.SetBool(parameter, value));
    }

    /// <summary>Passes the action of the arms on to the legs, which take part in it while the character stands still.</summary>
    private void FollowUpperBody()
    {
        var state = animator.IsInTransition(UPPER_BODY) ? animator.GetNextState(UPPER_BODY).Hash : animator.GetState(UPPER_BODY).Hash;
        if (state == life.UpperBodyState)
            return;

        life.UpperBodyState = state;
        if (!CharacterAnimationInfo.ANIMATOR_UPPER_BODY_STATE_ACTION_MAP.TryGetValue(state, out var shown))
            return;

        animator.SetInt(ANIMATOR_INT_PARAM_CHARACTER_ACTION, (int)shown.CharacterAction);
        lowerBodyAttackSpeedMultiplier.Value = shown.CharacterAction != CharacterUpperBodyAction.Attack ? 1
            : shown.AnimationSubState == AnimationSubState.Loop ? animator.GetFloat(ANIMATOR_FLOAT_PARAM_ATTACK_LOOP_SPEED_MULTIPLIER)
            : 0;
    }

    private void ResetDriver()
    {
        animatorOverrides.Clear();
        verticalMovement.Value = horizontalMovement.Value = upperBodyMovementBlend.Value = lowerBodyAttackSpeedMultiplier.Value = 0;
        isMoving.Value = isPlayingMovingAnimation.Value = isAttacking.Value = isWindingUpGadget.Value = isThrowingGadget.Value = false;
    }
}
