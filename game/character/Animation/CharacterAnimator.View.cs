using Borvane.Game.Combat;
using static Borvane.Animation.Generated.CharacterAnimatorLayers;
using static Borvane.Animation.Generated.CharacterAnimatorParameterHash;

namespace Borvane.Animation;

/// <summary>
/// Runs on every client for every character: the animator's state decides what the character holds in its hand.
/// </summary>
public sealed partial class CharacterAnimator
{
    /// <summary>Seconds in which the visual turns to the direction of a movement ability.</summary>
    private const float MOVEMENT_ROTATION_BLEND_DURATION = 0.1f;

    /// <summary>Seconds in which the visual follows the character's rotation.</summary>
    private const float ROTATION_SMOOTH_DURATION = 0.3f;

    /// <summary>The cosine of an angle by which a shot may deviate because of its spread alone.</summary>
    private const float SurelyFaced = 0.93f;

    /// <summary>Seconds after which idle arms get the new weapon, if the animation of the swap was not seen.</summary>
    private const float CalmBeforeExchange = 0.7f;

    /// <summary>The approximate number of ticks by which other characters' rotations are shown later than their shots.</summary>
    private const int TicksBehind = 5;

    private readonly ReactiveProperty<CharacterUpperBodyAction> currentUpperBodyAction = new();
    private readonly ReactiveProperty<CharacterFullBodyInMatchAction> currentFullBodyInMatchAction = new();
    private readonly ReactiveProperty<AnimationSubState> fullBodyInMatchAnimationSubState = new();
    private readonly ReactiveProperty<CharacterFullBodyEndMatchAction> currentFullBodyEndMatchAction = new();
    private readonly ReactiveProperty<bool> shouldHideWeapon = new();
    private readonly ReactiveProperty<bool> shouldShowGadget = new();
    private readonly ReactiveProperty<PooledSceneObject?> weaponVisualRx = new(null);
    private readonly ReactiveProperty<PooledSceneObject?> gadgetVisualRx = new(null);
    private ReactiveProperty<AnimationSubState>[] upperBodyAnimationSubStates = [];
    private string weaponVisualAssetId = "";

    /// <summary>The visual of the weapon in the hand.</summary>
    public IReadOnlyReactiveProperty<PooledSceneObject?> WeaponVisualRx => weaponVisualRx;

    /// <summary>The bone that holds weapons; null while there is no visual.</summary>
    public SceneObject? RightWeaponBone { get; private set; }

    public SceneObject? LeftWeaponBone { get; private set; }

    /// <summary>
    /// Turns the body at once to where it fires, if it faces elsewhere. Otherwise a shot, which is shown before the character's
    /// turn to it, would come out of its back.
    /// </summary>
    public void FaceShot(Vector3 direction)
    {
        if (life.Moves || Vector3.Dot(VisualRoot.Forward, direction) > SurelyFaced)
            return;

        life.Facing = direction;
        life.ShownRotation = VisualRoot.Rotation = Rotations.Look(direction);
        life.FacesShotFor = IsOwner ? 0 : TicksBehind;
    }

    /// <summary>Replaces the model. The new one continues what the last one was playing.</summary>
    public void SetVisualAssetReferences(Animator targetAnimator, SceneObject? targetRightWeaponBone, SceneObject? targetLeftWeaponBone)
    {
        Borvane.Utility.AnimatorUtility.CopyAnimator(animator, targetAnimator);
        animator = NetworkAnimator.Animator = targetAnimator;
        RightWeaponBone = targetRightWeaponBone;
        LeftWeaponBone = targetLeftWeaponBone;
        weaponVisualRx.Value?.Object.SetParent(RightWeaponBone, ParentMode.ToOrigin);
        gadgetVisualRx.Value?.Object.SetParent(RightWeaponBone, ParentMode.ToOrigin);
    }

    private void InitializeClient()
    {
        dodgeRollAbility = abilityRepository?.GetMovementAbilityData(CharacterFullBodyInMatchAction.DodgeRoll) as DodgeRollAbilityScriptableObject;
        upperBodyAnimationSubStates = [.. Enum.GetValues<CharacterUpperBodyAction>().Select(_ => new ReactiveProperty<AnimationSubState>())];
        life.Facing = Object.Forward;
        life.ShownRotation = Object.Rotation;
        World.LateUpdates.Listen(this, clientDisposables, ReadAnimator);
        if (PoolManager.HasInstance)
        {
            PoolManager.Instance.IsReady.FirstTrue().Listen(this, clientDisposables, _ =>
            {
                if (weaponManager.WeaponAbility.Value is { } weapon)
                    UpdateWeaponVisual(weapon);
            });
        }

        gadgetManager.GadgetAbility.WhereNotNull().Listen(this, clientDisposables, UpdateGadgetVisual);
        currentUpperBodyAction
            .CombineLatest(
                SubStateOf(CharacterUpperBodyAction.WeaponPickUp),
                SubStateOf(CharacterUpperBodyAction.WeaponSwitch),
                weaponManager.WeaponAbility,
                (action, pickUp, change, _) => MayShowNewWeapon(action, pickUp, change))
            .WhereTrue()
            .Listen(this, clientDisposables, _ => ShowNewWeapon());
        shouldHideWeapon.CombineLatest(weaponVisualRx, (hidden, visual) => (visual, !hidden)).Listen(this, clientDisposables, Show);
        shouldShowGadget.CombineLatest(gadgetVisualRx, (shown, visual) => (visual, shown)).Listen(this, clientDisposables, Show);
        playerEntity.IsMovementAbilityActive.Listen(this, clientDisposables, moves =>
        {
            life.Moves = moves;
            if (moves)
                life.Facing = playerEntity.CharacterControl.MovementAbilityInputDirection;
        });
        World.Ticks.PostTicked.Listen(this, clientDisposables, PostTick);
    }

    private void PostTick(double deltaTime)
    {
        if (life.FacesShotFor > 0)
            life.FacesShotFor--;
        else if (!life.Moves)
            life.Facing = Object.Forward;
    }

    private void ReadAnimator(float delta)
    {
        ReadUpperBody();
        life.ArmsRestFor = currentUpperBodyAction.Value == CharacterUpperBodyAction.None ? life.ArmsRestFor + delta : 0;
        if (life.ArmsRestFor > CalmBeforeExchange)
            ShowNewWeapon();

        ReadFullBodyInMatch();
        if (!animator.IsInTransition(FULL_BODY_END_MATCH))
        {
            currentFullBodyEndMatchAction.Value = CharacterAnimationInfo.ANIMATOR_FULL_BODY_END_MATCH_STATE_ACTION_MAP
                .GetValueOrDefault(animator.GetState(FULL_BODY_END_MATCH).Hash).CharacterAction;
        }

        isPlayingMovingAnimation.Value = animator.GetBool(ANIMATOR_BOOL_PARAM_IS_MOVING)
            && currentFullBodyInMatchAction.Value == CharacterFullBodyInMatchAction.None
            && currentFullBodyEndMatchAction.Value == CharacterFullBodyEndMatchAction.None;

        // Fast at first, and nearly complete after the duration.
        var duration = life.Moves ? MOVEMENT_ROTATION_BLEND_DURATION : ROTATION_SMOOTH_DURATION;
        life.ShownRotation = Quaternion.Slerp(life.ShownRotation, Rotations.Look(life.Facing), 1 - MathF.Exp(-4 * delta / duration));
        VisualRoot.Rotation = life.ShownRotation;
    }

    private void ReadUpperBody()
    {
        if (animator.IsInTransition(UPPER_BODY))
        {
            SubStateOf(life.PrevUpperBodyAction).Value = AnimationSubState.None;
            life.PrevLoopTime = 0;
            return;
        }

        var state = animator.GetState(UPPER_BODY);
        var (action, subState) = CharacterAnimationInfo.ANIMATOR_UPPER_BODY_STATE_ACTION_MAP.GetValueOrDefault(state.Hash);
        life.PrevUpperBodyAction = currentUpperBodyAction.Value;
        currentUpperBodyAction.Value = action;
        SubStateOf(action).Value = subState;
        shouldShowGadget.Value = action == CharacterUpperBodyAction.GadgetWindUp
            || (action == CharacterUpperBodyAction.GadgetThrow
                && gadgetManager.GadgetAbility.Value is GadgetProjectileAbilityScriptableObject thrown
                && state.Time <= thrown.NormalizedProjectileSpawnDelay);
        if (subState != AnimationSubState.Loop)
            return;

        var time = state.Time - MathF.Floor(state.Time);
        if (life.PrevLoopTime > time)
            SubStateOf(action).SetValueAndForceNotify(AnimationSubState.Loop);

        life.PrevLoopTime = time;
    }

    private void ReadFullBodyInMatch()
    {
        var state = animator.GetState(FULL_BODY_IN_MATCH);
        var action = CharacterAnimationInfo.ANIMATOR_FULL_BODY_IN_MATCH_STATE_ACTION_MAP.GetValueOrDefault(state.Hash).CharacterAction;
        if (animator.IsInTransition(FULL_BODY_IN_MATCH))
        {
            var next = CharacterAnimationInfo.ANIMATOR_FULL_BODY_IN_MATCH_STATE_ACTION_MAP
                .GetValueOrDefault(animator.GetNextState(FULL_BODY_IN_MATCH).Hash).CharacterAction;
            if (next != CharacterFullBodyInMatchAction.None)
                life.FullBodyInMatchAbilityData ??= abilityRepository?.GetMovementAbilityData(next);

            fullBodyInMatchAnimationSubState.Value = action != CharacterFullBodyInMatchAction.None ? AnimationSubState.End : AnimationSubState.Start;
            return;
        }

        fullBodyInMatchAnimationSubState.Value = action != CharacterFullBodyInMatchAction.None ? AnimationSubState.Loop : AnimationSubState.None;
        currentFullBodyInMatchAction.Value = action;
        shouldHideWeapon.Value = shouldShowGadget.Value || action switch
        {
            CharacterFullBodyInMatchAction.None or CharacterFullBodyInMatchAction.KnockBack or CharacterFullBodyInMatchAction.Stun => false,
            CharacterFullBodyInMatchAction.DodgeRoll => dodgeRollAbility is { } roll
                && state.Time > roll.HideWeaponStartNormalizedTime
                && state.Time < roll.HideWeaponEndNormalizedTime,
            _ => true,
        };
    }

    private ReactiveProperty<AnimationSubState> SubStateOf(CharacterUpperBodyAction action) => upperBodyAnimationSubStates[(int)action];

    /// <summary>Returns whether the old weapon is out of sight, or another action has interrupted the swap.</summary>
    private bool MayShowNewWeapon(CharacterUpperBodyAction action, AnimationSubState pickUp, AnimationSubState change) => action switch
    {
        CharacterUpperBodyAction.None => false,
        CharacterUpperBodyAction.WeaponPickUp => pickUp == AnimationSubState.End,
        CharacterUpperBodyAction.WeaponSwitch => change == AnimationSubState.End,
        _ => life.PrevUpperBodyAction is CharacterUpperBodyAction.WeaponPickUp or CharacterUpperBodyAction.WeaponSwitch,
    };

    private void ShowNewWeapon()
    {
        if (weaponManager.WeaponAbility.Value is not { } weapon || weaponVisualAssetId == (weapon.WeaponVisualAsset?.AssetGUID ?? ""))
            return;

        if (PoolManager.HasInstance && PoolManager.Instance.IsReady.Value)
            UpdateWeaponVisual(weapon);

        if (playerEntity.IsReloading.Value)
            NetworkAnimator.SetTrigger(ANIMATOR_TRIGGER_PARAM_TRIGGER_RELOAD);
    }

    private void UpdateWeaponVisual(WeaponAbilityScriptableObject weaponAbility)
    {
        weaponVisualRx.Value?.OnRelease();
        weaponVisualAssetId = weaponAbility.WeaponVisualAsset?.AssetGUID ?? "";
        var visual = Take(weaponAbility.WeaponVisualAsset);
        if (visual is not null)
            weaponProjectileData = weaponAbility.ProjectileData;

        weaponVisualRx.Value = visual;
    }

    private void UpdateGadgetVisual(GadgetAbilityScriptableObject gadgetAbility)
    {
        gadgetVisualRx.Value?.OnRelease();
        gadgetVisualRx.Value = Take(gadgetAbility.GadgetVisualAsset);
        gadgetProjectileData = (gadgetAbility as GadgetProjectileAbilityScriptableObject)?.ProjectileData;
    }

    /// <summary>Takes a model for the right hand from its pool, if there is one.</summary>
    private PooledSceneObject? Take(AssetObjectReference? asset)
    {
        if (asset is null || !PoolManager.HasInstance || PoolManager.Instance.SpawnWithAssetGuid(asset.AssetGUID) is not { } visual)
            return null;

        visual.Object.SetParent(RightWeaponBone ?? VisualRoot, ParentMode.ToOrigin);
        return visual;
    }

    private void Show((PooledSceneObject? Visual, bool IsShown) held)
    {
        if (held.Visual is null)
            return;

        held.Visual.Object.IsActive = held.IsShown;
        if (held.IsShown)
            characterVisibility.UpdateCharacterVisualTargetLayer(held.Visual.Object);
    }

    private void ReleaseVisuals()
    {
        weaponVisualRx.Value?.OnRelease();
        gadgetVisualRx.Value?.OnRelease();
        weaponVisualRx.Value = gadgetVisualRx.Value = null;
        weaponVisualAssetId = "";
        weaponProjectileData = null;
        gadgetProjectileData = null;
    }

    private void ResetView()
    {
        shouldHideWeapon.Value = shouldShowGadget.Value = false;
        currentUpperBodyAction.Value = CharacterUpperBodyAction.None;
        currentFullBodyInMatchAction.Value = CharacterFullBodyInMatchAction.None;
        currentFullBodyEndMatchAction.Value = CharacterFullBodyEndMatchAction.None;
        fullBodyInMatchAnimationSubState.Value = AnimationSubState.None;
    }
}
