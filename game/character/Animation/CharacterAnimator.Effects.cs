using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Game.Match;

namespace Borvane.Animation;

/// <summary>
/// The effects that belong to animations: some are shown here, others are reported to the components that show them.
/// </summary>
public sealed partial class CharacterAnimator
{
    private readonly ReactiveCommand<(ProjectileData Data, FxState State)> onAnimationChangedProjectileData = new();
    private readonly ReactiveCommand<(MovementAbilityScriptableObject Ability, FxStateData Effects, float Duration, FxState State)>
        onAnimationChangedVfxData = new();
    private ProjectileData? weaponProjectileData;
    private ProjectileData? gadgetProjectileData;
    private SceneObject? currentDebuffVfx;
    private SceneObject? currentBuffVfx;

    /// <summary>Emits a value when a weapon's or gadget's animation reaches a moment that has an effect.</summary>
    public IObservable<(ProjectileData Data, FxState State)> OnAnimationChangedProjectileData => onAnimationChangedProjectileData;

    /// <summary>The same for a movement ability, with the seconds that it lasts.</summary>
    public IObservable<(MovementAbilityScriptableObject Ability, FxStateData Effects, float Duration, FxState State)> OnAnimationChangedVfxData =>
        onAnimationChangedVfxData;

    public void HandleDamageEvent(DamageEventContext context)
    {
        if (!IsOnClient() || context.Target is null || context.Target.Object != Object || !Object.IsActiveInHierarchy)
            return;

        var effects = context.Data switch
        {
            ProjectileData projectile => projectile.VfxData,
            ShrinkingRingData ring => ring.VfxData,
            null when context.SourceAction != CharacterFullBodyInMatchAction.None => abilityRepository?.GetMovementAbilityData(context.SourceAction)?.FxData,
            _ => null,
        };
        var state = context.CriticalMultiplier > 1 ? FxState.CriticalHit : FxState.TargetHit;
        effects?.Spawn(state, Position, Quaternion.Identity, 1);
        effects?.PlaySfx(state, Position);
    }

    public void HandleDebuffVfx(CharacterFullBodyInMatchAction characterAction, bool spawn)
    {
        if (!IsOnClient())
            return;

        CleanupDebuffVfx();
        if (characterAction == CharacterFullBodyInMatchAction.Stun && spawn)
            currentDebuffVfx = TakeEffect(StunVfx);
    }

    public void HandleBuffVfx(bool spawn)
    {
        if (!IsOnClient())
            return;

        CleanupBuffVfx();
        if (spawn)
            currentBuffVfx = TakeEffect(RegenVfx);
    }

    public void CleanupVfx()
    {
        CleanupDebuffVfx();
        CleanupBuffVfx();
    }

    public void CleanupDebuffVfx() => Release(ref currentDebuffVfx);

    public void CleanupBuffVfx() => Release(ref currentBuffVfx);

    private static void Release(ref SceneObject? effect)
    {
        if (effect is not null)
        {
            SceneObjectUtility.SetLayerRecursively(Layer.Default, effect);
            PoolManagerUtility.ReleasePooledObject(effect);
        }

        effect = null;
    }

    private void HandleVfx()
    {
        Follow(CharacterUpperBodyAction.Attack, () => weaponProjectileData, subState => subState switch
        {
            AnimationSubState.Start => FxState.Precast,
            AnimationSubState.Charge => FxState.ChargeUp,
            AnimationSubState.Loop => FxState.Cast,
            AnimationSubState.End => FxState.Recover,
            _ => null,
        });
        Follow(CharacterUpperBodyAction.GadgetWindUp, () => gadgetProjectileData, subState => subState == AnimationSubState.Start ? FxState.Precast : null);
        Follow(CharacterUpperBodyAction.GadgetThrow, () => gadgetProjectileData, subState => subState == AnimationSubState.Start ? FxState.Cast : null);
        fullBodyInMatchAnimationSubState.Listen(this, clientDisposables, TellOfMove);
        playerEntity.IsStunned.Listen(this, clientDisposables, stunned => HandleDebuffVfx(CharacterFullBodyInMatchAction.Stun, stunned));
        playerEntity.IsRegenerating.Listen(this, clientDisposables, HandleBuffVfx);
    }

    /// <summary>Reports the phases of an arm action from its start on.</summary>
    private void Follow(CharacterUpperBodyAction action, Func<ProjectileData?> find, Func<AnimationSubState, FxState?> translate)
    {
        var parts = SubStateOf(action);
        currentUpperBodyAction
            .Where(current => current == action)
            .Select(_ => parts)
            .Switch()
            .Listen(this, clientDisposables, subState =>
            {
                if (currentFullBodyInMatchAction.Value == CharacterFullBodyInMatchAction.None && find() is { } data && translate(subState) is { } state)
                    onAnimationChangedProjectileData.Execute((data, state));
            });
    }

    private void TellOfMove(AnimationSubState subState)
    {
        if (subState == AnimationSubState.None || life.FullBodyInMatchAbilityData is not { FxData: { } effects } ability)
            return;

        var state = subState switch
        {
            AnimationSubState.Start => FxState.Precast,
            AnimationSubState.Loop => FxState.Cast,
            _ => FxState.Recover,
        };
        onAnimationChangedVfxData.Execute((ability, effects, ability.OnCastGameplayEffect?.GameplayEffect.DurationMultiplier ?? 0, state));

        // Reset, so that the next move looks up its own ability.
        if (subState == AnimationSubState.End)
            life.FullBodyInMatchAbilityData = null;
    }

    /// <summary>
    /// Attaches an effect to the character's visual. It is hidden with the visual, as it would reveal a character in a bush.
    /// </summary>
    private SceneObject? TakeEffect(AssetObjectReference? asset)
    {
        if (asset is not { RuntimeKeyIsValid: true } || !PoolManager.HasInstance
            || PoolManager.Instance.SpawnWithAssetGuid(asset.AssetGUID, VisualRoot)?.Object is not { } effect)
            return null;

        characterVisibility.UpdateCharacterVisualTargetLayer(effect);
        return effect;
    }

    private bool IsOnClient()
    {
        if (!IsClient)
            Log.Warning("Effects are shown on clients only.", this);

        return IsClient;
    }
}
