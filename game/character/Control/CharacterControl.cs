using Borvane.Game.Abilities;
using Borvane.Game.Combat;
using Borvane.Game.Core;

namespace Borvane.Game.Character;

/// <summary>
/// Turns input into movement and attacks, tick by tick. The owner runs its input at once and sends it; the server runs it
/// again and corrects the owner where the two differ. Bots live on the server and need none of that.
/// </summary>
public sealed partial class CharacterControl : NetworkComponent
{
    private readonly InputPrediction<InputData, ReconcileData> prediction;
    private readonly SyncValue<Vector3> nonPredictedMovementAbility = new();
    private readonly NetworkCall<Vector3> teleport = new(CallKind.Server);
    private readonly CompositeDisposable serverDisposables = [];
    private readonly CompositeDisposable clientOwnershipDisposables = [];
    private PlayerEntity playerEntity = null!;
    private OwnerSmoothing? smoothing;
    private Life life;

    public CharacterControl() => prediction = new(this);

    public enum InputSource
    {
        None = 0,
        Player = 1,
        Bot = 2,
    }

    /// <summary>Which trigger is being pulled; one at a time.</summary>
    public enum FiringType
    {
        None = 0,
        Weapon = 1,
        Gadget = 2,
    }

    public required CapsuleMover Mover { get; init; }

    public required AttributeScriptableObject MoveSpeedAttribute { get; init; }

    /// <summary>Whether the character always faces where it aims.</summary>
    public bool LookAtMouse { get; init; }

    /// <summary>Metres.</summary>
    public float AimAssistMaxDistance { get; init; } = 15;

    /// <summary>Emits the slot when the player asks for one that the character can't change to.</summary>
    public ReactiveCommand<int> OnTrySwapToWeaponFail { get; } = new();

    public ICharacterInput? ActiveCharacterInput => life.Source;

    public AbilityManager AbilityManager => playerEntity.AbilityManager;

    public float MoveSpeed => playerEntity.AbilitySystemCharacter.CurrentOf(MoveSpeedAttribute);

    /// <summary>The direction of a roll, a dash, a charge or a kick.</summary>
    public Vector3 MovementAbilityInputDirection => IsOwner || IsServer ? life.AbilityDirection : nonPredictedMovementAbility.Value;

    /// <summary>The last record of this side.</summary>
    public InputData GetInputData => life.Record;

    /// <summary>On the owner: the server's last answer to its prediction; null before the first one.</summary>
    public Correction? LastCorrection => life.LastCorrection;

    /// <summary>On the owner: ticks that the server has not answered yet.</summary>
    public int UnansweredTicks => prediction.Unconfirmed.Length;

    public bool IsUsingAimAssist => life.IsUsingAimAssist;

    public bool WasCastingSupportAbility => life.WasCastingSupportAbility;

    public void SetInputSource(InputSource source)
    {
        playerEntity.BotBehaviour.ResetInputImmediate();
        playerEntity.PlayerInput.ResetInputImmediate();
        playerEntity.PlayerInput.IsEnabled = source == InputSource.Player;
        life.Source = source switch
        {
            InputSource.Player => playerEntity.PlayerInput,
            InputSource.Bot => playerEntity.BotBehaviour,
            _ => null,
        };
    }

    /// <summary>Asks the server to teleport the own character, which it does only for <see cref="ServerDebugging"/>.</summary>
    public void Teleport(Vector3 position) => teleport.Send(position);

    protected override void Register(NetworkMembers members) => members.Add(prediction).Add(nonPredictedMovementAbility).Add(teleport, position =>
    {
        if (!ServerDebugging.IsOn)
            return;

        Position = position;
        Get<NetworkPose>()?.Jump();
    });

    protected override void Created()
    {
        playerEntity = Get<PlayerEntity>()!;
        smoothing = Get<OwnerSmoothing>();
    }

    protected override void Started() => AbilityManager.GetAbilitySpec(AbilityType.HeroAbility)!.Listen(this, spec =>
    {
        if (spec is IMovementAbilitySpec movement)
            life.UseAimForDirection = movement.AlwaysUseAimDirection;
    });

    protected override void ServerStarted() =>
        ServiceLocator.Resolve<IGameplayTimeService>().OnGameTick.Listen(this, serverDisposables, OnTickServer);

    protected override void ServerStopped()
    {
        serverDisposables.Clear();
        ResetFields();
    }

    protected override void ClientOwnershipChanged()
    {
        clientOwnershipDisposables.Clear();
        if (!IsOwner)
            return;

        ServiceLocator.Resolve<IGameplayTimeService>().OnGameTick.Listen(this, clientOwnershipDisposables, OnTickOwner);
        AbilityManager.GetAbilitySpec(AbilityType.HeroAbility)!
            .Select(spec => spec is MovementAbilitySpec { ShouldDisableReconciliationWhenActive: true } movement
                ? movement.IsActive
                : Observable.Empty<bool>())
            .Switch()
            .Listen(this, clientOwnershipDisposables, NoteMovementAbility);
    }

    protected override void ClientStopped()
    {
        clientOwnershipDisposables.Clear();
        if (!IsServer)
            ResetFields();
    }

    /// <summary>The owner's position isn't corrected while a movement ability runs.</summary>
    private void NoteMovementAbility(bool isActive)
    {
        var tick = playerEntity.AbilitySystemCharacter.LastReplicateTick;
        if (isActive)
            life.DisableReconcileDuration = life.DisableReconcileDuration with { IsActive = true, StartTick = tick };
        else if (life.DisableReconcileDuration.IsActive)
            life.DisableReconcileDuration = life.DisableReconcileDuration with { IsActive = false, StopTick = tick };
    }

    private void ResetFields()
    {
        life = default;
        if (IsServer)
            nonPredictedMovementAbility.Value = default;
    }

    /// <summary>From the owner's tick in which a movement ability began to the one in which it ended.</summary>
    private readonly record struct DisableReconciliationDuration(uint StartTick, uint StopTick, bool IsActive);

    /// <summary>The state of one life. It is reset before the pooled character is used again.</summary>
    private struct Life
    {
        public ICharacterInput? Source;
        public InputData Record;
        public FiringType FiringType;
        public bool WasWeaponFiring;
        public bool WasGadgetFiring;
        public bool WasSwapping;
        public bool WasCastingHeroAbility;
        public bool WasCastingSupportAbility;
        public bool IsUsingAimAssist;
        public bool UseAimForDirection;
        public Vector3 AbilityDirection;
        public (Vector3 Position, Quaternion Rotation) LastPose;
        public DisableReconciliationDuration DisableReconcileDuration;
        public Correction? LastCorrection;
    }
}

/// <summary>The server's position of a character at a confirmed tick, and the error of the prediction in metres.</summary>
public readonly record struct Correction(Vector3 Position, float Distance);
