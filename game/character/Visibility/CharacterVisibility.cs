using Borvane.Game.Combat;
using Borvane.Game.Core;

namespace Borvane.Game.Character;

public enum CharacterVisibilityState
{
    Visible = 0,
    HiddenInCover = 1,

    /// <summary>Revealed by being hit.</summary>
    TakeDamage = 2,

    /// <summary>Revealed by an attack, a throw or a move.</summary>
    Attack = 3,
}

/// <summary>
/// Whether others can see the character. The server knows whether it is in cover or was revealed; each client derives from that
/// what its player sees.
/// </summary>
public sealed partial class CharacterVisibility : NetworkComponent
{
    private readonly SyncValue<CharacterVisibilityState> characterVisibilityState = new();
    private readonly ReactiveProperty<bool> isInBush = new();
    private readonly ReactiveProperty<float> damageToHiddenTimer = new();
    private readonly ReactiveProperty<float> attackToHiddenTimer = new();
    private readonly CompositeDisposable serverDisposables = [];
    private readonly SerialDisposable countdown = new();
    private PlayerEntity playerEntity = null!;
    private int inBushCounter;

    public CharacterVisibilityState CharacterVisibilityState => characterVisibilityState.Value;

    public PlayerEntity PlayerEntity => playerEntity;

    public XrayObject? XrayObject { get; init; }

    /// <summary>Seconds for which being hit or attacking reveals the character. Without an entry it doesn't.</summary>
    public required SerializableDictionary<CharacterVisibilityState, float> ChangeToHiddenDuration { get; init; }

    public required DamageEvent DamageEvent { get; init; }

    public void CleanUp()
    {
        serverDisposables.Clear();
        xrayDisposables.Clear();
        clientDisposables.Clear();
    }

    protected override void Register(NetworkMembers members) => members.Add(characterVisibilityState);

    protected override void Created()
    {
        playerEntity = Get<PlayerEntity>()!;
        characterVisibilityState.Changed += (_, _, asServer) =>
        {
            if (!asServer)
                UpdateVisualLayers();
        };
    }

    protected override void ServerStarted()
    {
        DamageEvent.OnServerTrigger += GiveAwayWhenHit;
        playerEntity.IsAttacking.CombineLatest(
                playerEntity.IsThrowingGadget,
                playerEntity.CharacterStateManager.IsMovementAbilityActive,
                (attacks, throws, moves) => attacks || throws || moves)
            .Where(acts => acts)
            .Listen(this, serverDisposables, _ => GiveAway(CharacterVisibilityState.Attack, attackToHiddenTimer));
        damageToHiddenTimer.CombineLatest(attackToHiddenTimer, isInBush, ToState)
            .Listen(this, serverDisposables, state => characterVisibilityState.Value = state);
    }

    protected override void ServerStopped()
    {
        DamageEvent.OnServerTrigger -= GiveAwayWhenHit;
        serverDisposables.Clear();
        countdown.Disposable = null;
        ResetFields();
    }

    protected override void Destroyed() => CleanUp();

    protected override void TriggerEntered(Shape other)
    {
        if (IsServer && other.Layer == Layer.Bush)
            isInBush.Value = ++inBushCounter > 0;
    }

    protected override void TriggerLeft(Shape other)
    {
        if (!IsServer || other.Layer != Layer.Bush)
            return;

        inBushCounter = Math.Max(0, inBushCounter - 1);
        isInBush.Value = inBushCounter > 0;
    }

    private static CharacterVisibilityState ToState(float damage, float attack, bool isCovered) =>
        damage > 0 ? CharacterVisibilityState.TakeDamage
        : attack > 0 ? CharacterVisibilityState.Attack
        : isCovered ? CharacterVisibilityState.HiddenInCover
        : CharacterVisibilityState.Visible;

    private void CountDown(double delta)
    {
        if (damageToHiddenTimer.Value > 0)
            damageToHiddenTimer.Value -= (float)delta;

        if (attackToHiddenTimer.Value > 0 && !playerEntity.IsAttacking.Value && !playerEntity.IsThrowingGadget.Value)
            attackToHiddenTimer.Value -= (float)delta;

        if (damageToHiddenTimer.Value <= 0 && attackToHiddenTimer.Value <= 0)
            countdown.Disposable = null;
    }

    private void GiveAwayWhenHit(DamageEventContext damage)
    {
        if (damage.Target?.Object == Object)
            GiveAway(CharacterVisibilityState.TakeDamage, damageToHiddenTimer);
    }

    private void GiveAway(CharacterVisibilityState cause, ReactiveProperty<float> timer)
    {
        if (!ChangeToHiddenDuration.TryGetValue(cause, out var seconds))
            return;

        timer.Value = seconds;
        countdown.Disposable ??= ServiceLocator.Resolve<IGameplayTimeService>().OnGameTick.Subscribe(this, CountDown);
    }

    private void ResetFields()
    {
        inBushCounter = 0;
        damageToHiddenTimer.Value = 0;
        attackToHiddenTimer.Value = 0;
        isInBush.Value = false;
        if (IsServer)
            characterVisibilityState.Value = CharacterVisibilityState.Visible;

        XrayObject?.CleanUp();
    }
}
