using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Core;

namespace Borvane.Game.Combat;

/// <summary>
/// Moves a character in one direction for a time. Several moves may form a series, which is paid for once and recharges as a
/// whole. Owner and server take the same steps, one for each input.
/// </summary>
public partial class MovementAbilitySpec : AbilitySpec, IMovementAbilitySpec, IAimAssistAbility, IAimViewAbility
{
    private const float DefaultHitRadius = 0.25f;

    /// <summary>Seconds after the round trip by which the server's count of moves has surely arrived.</summary>
    private const float TimeToSettle = 0.3f;

    private readonly MovementAbilityScriptableObject asset;
    private readonly ReactiveProperty<bool> firstCharge = new();
    private readonly ReactiveProperty<int> currentCountersLeft;
    private readonly ReactiveProperty<float> timeBetweenAbilityActivationTimer = new();
    private readonly SerialDisposable chargeWindow = new();
    private readonly SerialDisposable settling = new();
    private float movementSpeedOnActivation;
    private float totalDuration;
    private bool isMoving;

    public MovementAbilitySpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float level, bool isActive)
        : base(ability, owner, level, isActive)
    {
        asset = (MovementAbilityScriptableObject)ability;
        currentCountersLeft = new(asset.Counter);

        // A client may receive a spec before its owner. Such a spec is only displayed, never run.
        PlayerEntity = owner?.Object.GetInParents<PlayerEntity>()!;
        totalDuration = owner?.MakeOutgoingSpec(asset.OnCastGameplayEffect, 1).TotalDuration ?? 0;
    }

    public override bool SupportsClientPrediction => true;

    public virtual bool ShouldDisableReconciliationWhenActive => true;

    public IReadOnlyReactiveProperty<bool> FirstCharge => firstCharge;

    public bool AlwaysUseAimDirection => asset.AlwaysUseAimDirection;

    /// <summary>Moves in a series.</summary>
    public int StartingCounter => asset.Counter;

    /// <summary>Moves left in this series; all of them while none runs.</summary>
    public IReadOnlyReactiveProperty<int> CurrentCountersLeft => currentCountersLeft;

    /// <summary>Seconds within which the next move of the series has to begin.</summary>
    public float TimeBetweenAbilityActivation => asset.TimeBetweenAbilityActivation;

    /// <summary>How many of these seconds are left.</summary>
    public IReadOnlyReactiveProperty<float> TimeBetweenAbilityActivationTimer => timeBetweenAbilityActivationTimer;

    public virtual bool EnableAimAssist => asset.EnableAimAssist;

    public virtual float AimAssistSpread => asset.AimAssistSpread;

    public virtual AimLineType AimLineType => asset.AimLineType;

    public virtual float AimSpread => asset.AimLineSpread;

    public virtual float AimDistance => CalculateAimDistance();

    protected PlayerEntity PlayerEntity { get; }

    protected float CharacterHitRadius { get; init; } = DefaultHitRadius;

    private IGameplayTimeService Time => Owner.AbilityTime;

    public override GameplayEffectTimeData CheckActive() =>
        Owner.GetGameplayEffectTimeData(asset.OnCastGameplayEffect.GameplayEffectTags.GrantedTags);

    public override IObservable<Unit> PreActivate(uint tick)
    {
        firstCharge.Value = currentCountersLeft.Value == StartingCounter;
        return base.PreActivate(tick);
    }

    public override IObservable<Unit> ActivateAbility()
    {
        var cast = Owner.ApplyOwn(asset.OnCastGameplayEffect);
        totalDuration = cast.TotalDuration;
        if (currentCountersLeft.Value == StartingCounter)
            BeginSeries();

        settling.Disposable = null;
        WeaponAbilityStop();
        var direction = GetMoveDirection();
        InitializeCollisionCheck();
        isMoving = true;
        return Wait(isPredicted: true)
            .SelectMany(_ => Move(direction))
            .SelectMany(_ => Wait(isPredicted: false))
            .Select(_ =>
            {
                EndMove(cast);
                return Unit.Default;
            });
    }

    /// <summary>Cancels the whole series.</summary>
    public override void CancelAbility()
    {
        chargeWindow.Disposable = null;
        settling.Disposable = null;
        CleanupCollisionCheck();
        base.CancelAbility();
    }

    public override void EndAbility()
    {
        if (IsActive.Value && asset.OnEndGameplayEffect is { } onEnd)
            Owner.ApplyOwn(onEnd);

        CleanupCollisionCheck();
        base.EndAbility();
    }

    public override void Write(ByteWriter writer)
    {
        base.Write(writer);
        writer.WriteSingle(currentCountersLeft.Value);
    }

    public override void Read(ByteReader reader)
    {
        base.Read(reader);
        var left = reader.ReadSingle();
        if (left >= 0 && left <= StartingCounter)
            currentCountersLeft.Value = (int)left;
        else
            reader.Fail($"{left} uses are left, but a move has {StartingCounter} at most");
    }

    /// <summary>Returns the direction of the move. Its length scales the speed.</summary>
    protected virtual Vector3 GetMoveDirection() => PlayerEntity.CharacterControl.MovementAbilityInputDirection.Unit();

    protected virtual void WeaponAbilityStop()
    {
        if (asset.ShouldInterruptReload)
            PlayerEntity.WeaponManager.EndReloadAbility();
    }

    /// <summary>Called when the last move of a series is over.</summary>
    protected virtual void OnAbilityExecutionCompleted()
    {
    }

    /// <summary>Counts a successful use of the hero's ability for quests.</summary>
    protected void CountSuccess()
    {
        if (ServiceLocator.TryResolve<QuestSessionModel>(out var quests))
            quests.UpdateHeroAbilityExecution(PlayerEntity, Ability.Id);
    }

    private void BeginSeries()
    {
        if (Ability.Cost is { } cost)
            Owner.ApplyOwn(cost);

        movementSpeedOnActivation = PlayerEntity.CharacterControl.MoveSpeed;
        if (StartingCounter <= 1)
            return;

        timeBetweenAbilityActivationTimer.Value = asset.TimeBetweenAbilityActivation;
        chargeWindow.Disposable = Time.OnGameTick.Subscribe(CountDown);
    }

    /// <summary>Counts down the time for the next move, but not during a move.</summary>
    private void CountDown(double delta)
    {
        if (isMoving)
            return;

        timeBetweenAbilityActivationTimer.Value -= (float)delta;
        if (timeBetweenAbilityActivationTimer.Value > 0)
            return;

        chargeWindow.Disposable = null;
        EndSeries();
        EndAbility();
    }

    private void EndMove(GameplayEffectSpec cast)
    {
        isMoving = false;
        currentCountersLeft.Value--;
        timeBetweenAbilityActivationTimer.Value = asset.TimeBetweenAbilityActivation;
        Owner.RemoveGameplayEffectSpecFromSelf(cast);
        if (Owner.IsPredicted)
            Settle();

        if (currentCountersLeft.Value >= 1)
            return;

        OnAbilityExecutionCompleted();
        EndSeries();
        chargeWindow.Disposable = null;
    }

    /// <summary>
    /// The server may have refused a move that the owner predicted, so its count is adopted once it must have answered. That
    /// count may still be of a series that has ended here; then it is checked again later.
    /// </summary>
    private void Settle()
    {
        var answered = ObservableTimer.Seconds(PlayerEntity.Time!.RoundTripTime / 1000f + TimeToSettle);
        settling.Disposable = ObservableTimer.TimerTick(Time, answered).Subscribe(_ =>
        {
            if (PlayerEntity.AbilityManager.FindServerSpec(Ability) is not MovementAbilitySpec known)
                return;

            currentCountersLeft.Value = known.currentCountersLeft.Value;
            if (currentCountersLeft.Value < StartingCounter)
            {
                if (timeBetweenAbilityActivationTimer.Value <= 0)
                    Settle();

                return;
            }

            chargeWindow.Disposable = null;
            firstCharge.Value = false;
            timeBetweenAbilityActivationTimer.Value = 0;
        });
    }

    private void EndSeries()
    {
        if (Ability.Cooldown is { } cooldown)
            Owner.ApplyOwn(cooldown);

        firstCharge.Value = false;
        currentCountersLeft.Value = StartingCounter;
        timeBetweenAbilityActivationTimer.Value = 0;
    }

    /// <summary>
    /// The owner waits before its move and the server after it, so that both finish at the same time. Abilities without a delay
    /// go on at once.
    /// </summary>
    private IObservable<long> Wait(bool isPredicted) => asset.ActivationDelay == 0 || Owner.IsPredicted != isPredicted
        ? Observable.Return(0L)
        : Time.OnGameTick.Take((int)asset.ActivationDelay).TakeLast(1).Select(_ => 0L);
}
