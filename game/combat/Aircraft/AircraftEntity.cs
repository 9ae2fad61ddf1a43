using System.Reactive.Subjects;
using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Core;

namespace Borvane.Game.Combat;

public enum AircraftState
{
    Inactive = 0,
    SpawnIn = 1,
    Active = 2,
    SpawnOut = 3,
}

/// <summary>An aircraft that a player has called: it arrives, fights for that player and leaves. It can't be shot down.</summary>
public sealed class AircraftEntity : NetworkComponent, IWeaponUserEntity
{
    private const float SendInterval = 0.1f;

    private readonly ReactivePropertySync<int> teamId = new(Constants.TEAM_ID_NONE, SendInterval);
    private readonly ReactivePropertySync<AircraftState> currentState = new(AircraftState.Inactive, SendInterval);
    private readonly SyncValue<PlayerEntity?> caller = new();
    private readonly ReactiveProperty<float> currentAmmo = new();
    private readonly ReactiveProperty<bool> never = new(false);
    private readonly SerialDisposable team = new();
    private readonly CompositeDisposable visit = [];

    public required AircraftData Data { get; init; }

    public required AttributeScriptableObject AmmoAttribute { get; init; }

    public required AbilitySystemCharacter AbilitySystemCharacter { get; init; }

    public required WeaponManager WeaponManager { get; init; }

    public required AircraftControl AircraftControl { get; init; }

    public required AircraftBotBehaviour AircraftBotBehaviour { get; init; }

    public required AircraftAnimator AircraftAnimator { get; init; }

    /// <summary>The character that called it and is credited with its hits. Set by the server.</summary>
    public PlayerEntity? Caster
    {
        get => caller.Value;
        set
        {
            caller.Value = value;
            team.Disposable = value?.TeamId.Subscribe(this, id => teamId.Value = id);
        }
    }

    public IReadOnlyReactiveProperty<AircraftState> CurrentState => currentState;

    public IReadOnlyReactiveProperty<float> CurrentAmmo => currentAmmo;

    public IReadOnlyReactiveProperty<int> TeamId => teamId;

    public IReadOnlyReactiveProperty<bool> IsReloading => never;

    public IReadOnlyReactiveProperty<bool> IsDodgeRolling => never;

    public IReadOnlyReactiveProperty<bool> IsMovementAbilityActive => never;

    public bool IsHumanPlayer => false;

    public bool IsUsingAimAssist => false;

    /// <summary>
    /// On the server: runs a whole visit, from the arrival to the despawn. It finishes by itself even if the caller's ability has
    /// ended.
    /// </summary>
    public IObservable<Unit> Visit(IObservable<Unit> isOver)
    {
        var isGone = new AsyncSubject<Unit>();
        Activate().SelectMany(_ => isOver.Take(1)).SelectMany(_ => Deactivate()).Listen(this, visit, _ =>
        {
            SpawnUtility.DespawnNetworkObject(NetworkObject!, DespawnType.Pool);
            isGone.OnNext(Unit.Default);
            isGone.OnCompleted();
        });
        return isGone;
    }

    /// <summary>On the server: starts the arrival. Emits the aircraft once it has arrived.</summary>
    public IObservable<AircraftEntity> Activate() => Pass(AircraftState.SpawnIn, AircraftAnimator.SpawnInAnimation, AircraftState.Active);

    /// <summary>On the server: starts the departure. Emits the aircraft once it is gone.</summary>
    public IObservable<AircraftEntity> Deactivate() => Pass(AircraftState.SpawnOut, AircraftAnimator.SpawnOutAnimation, AircraftState.Inactive);

    protected override void Register(NetworkMembers members) => members.Add(teamId, currentState, caller);

    protected override void ServerStarted()
    {
        AbilitySystemCharacter.AttributeComponent.InitialiseAttributeValues(Data.Attributes);
        WeaponManager.EquipWeapon(Data.Weapon);
    }

    protected override void NetworkStarted() => ServiceLocator.Resolve<InstancesManager<AircraftEntity>>().Register(this);

    protected override void Update() => currentAmmo.Value = AbilitySystemCharacter.CurrentOf(AmmoAttribute);

    protected override void ServerStopped() => visit.Clear();

    protected override void NetworkStopped()
    {
        ServiceLocator.Resolve<InstancesManager<AircraftEntity>>().Unregister(this);
        Caster = null;
        currentAmmo.Value = 0;
    }

    private IObservable<AircraftEntity> Pass(AircraftState during, Timeline animation, AircraftState then) => Observable.Defer(() =>
    {
        currentState.Value = during;
        return World.After(animation.Length).Select(_ =>
        {
            currentState.Value = then;
            return this;
        });
    });
}
