using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Core;

namespace Borvane.Game.Combat;

/// <summary>
/// Carries a character along one direction for a time. Several moves may make up a series, which is paid once and recharges as
/// a whole. Owner and server take the same steps: each belongs to one input.
/// </summary>
public partial class MovementAbilitySpec : AbilitySpec, IMovementAbilitySpec, IAimAssistAbility, IAimViewAbility
{
    private const float DefaultHitRadius = 0.25f;

    /// <summary>Seconds beyond the round trip in which the server's count of moves has surely come.</summary>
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

        // A spec may arrive before its owner does; such a one is only looked at.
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

    /// <summary>Seconds for which the next move of the series may wait.</summary>
    public float TimeBetweenAbilityActivation => asset.TimeBetweenAbilityActivation;

    /// <summary>How many of them are left.</summary>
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

    /// <summary>For good: no move of the series follows.</summary>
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
            reader.Fail($"{left} moves left of {StartingCounter}");
    }

    /// <summary>Where it goes and, by its length, how fast.</summary>
    protected virtual Vector3 GetMoveDirection() => PlayerEntity.CharacterControl.MovementAbilityInputDirection.Unit();

    protected virtual void WeaponAbilityStop()
    {
        if (asset.ShouldInterruptReload)
            PlayerEntity.WeaponManager.EndReloadAbility();
    }

    /// <summary>The last move of a series is over.</summary>
    protected virtual void OnAbilityExecutionCompleted()
    {
    }

    /// <summary>A hero's move did what it is for.</summary>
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

    /// <summary>The window for the next move closes while the character stands.</summary>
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
    /// The server may have refused a move that the owner made: from when it must have answered, its count holds. A late word may
    /// still tell of a series that is over here, so it is looked at again.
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
    /// The owner waits before its move and the server after it, so that both are done together. Those that wait for nothing go
    /// on at once.
    /// </summary>
    private IObservable<long> Wait(bool isPredicted) => asset.ActivationDelay == 0 || Owner.IsPredicted != isPredicted
        ? Observable.Return(0L)
        : Time.OnGameTick.Take((int)asset.ActivationDelay).TakeLast(1).Select(_ => 0L);
}
