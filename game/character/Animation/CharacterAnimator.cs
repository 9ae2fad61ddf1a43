using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Items;
using Borvane.Mixed.Character;
using static Borvane.Animation.Generated.CharacterAnimatorParameterHash;

namespace Borvane.Animation;

/// <summary>
/// Animates a character. The owner's client drives the animator, for bots the server; the others receive its state. Each client
/// also reads from the animator which weapons and effects to show.
/// </summary>
public sealed partial class CharacterAnimator : NetworkComponent
{
    private readonly NetworkCall<float> updateMoveSpeedMultiplier = new(CallKind.Target);
    private readonly CompositeDisposable clientDisposables = [];
    private readonly CompositeDisposable serverDisposables = [];
    private readonly CompositeDisposable serverOwnershipDisposables = [];
    private readonly CompositeDisposable clientOwnershipDisposables = [];

    private Animator animator = null!;
    private PlayerEntity playerEntity = null!;
    private WeaponManager weaponManager = null!;
    private GadgetManager gadgetManager = null!;
    private CharacterInventory characterInventory = null!;
    private CharacterVisibility characterVisibility = null!;
    private IAbilityRepository? abilityRepository;
    private DodgeRollAbilityScriptableObject? dodgeRollAbility;
    private Life life;

    /// <summary>The parameters for death, victory and defeat, which only the server sets.</summary>
    public static IReadOnlyCollection<int> Endings { get; } =
    [
        ANIMATOR_BOOL_PARAM_IS_DEAD,
        ANIMATOR_TRIGGER_PARAM_TRIGGER_VICTORY,
        ANIMATOR_TRIGGER_PARAM_CANCEL_VICTORY,
        ANIMATOR_TRIGGER_PARAM_TRIGGER_DEFEAT,
    ];

    public required NetworkAnimator NetworkAnimator { get; init; }

    public required CharacterRuntimeAnimatorControllerSetting ControllerSetting { get; init; }

    /// <summary>The parent of the character's visual. It turns independently of the character.</summary>
    public required SceneObject VisualRoot { get; init; }

    public required AttributeChangedEventTrigger MoveSpeedAttributeChangedEventTrigger { get; init; }

    public required DamageEvent DamageEvent { get; init; }

    public AssetObjectReference? StunVfx { get; init; }

    public AssetObjectReference? RegenVfx { get; init; }

    public float VerticalMovement => animator.GetFloat(ANIMATOR_FLOAT_PARAM_VERTICAL_MOVEMENT);

    public float HorizontalMovement => animator.GetFloat(ANIMATOR_FLOAT_PARAM_HORIZONTAL_MOVEMENT);

    public float MoveSpeed => animator.GetFloat(ANIMATOR_FLOAT_PARAM_MOVE_SPEED_MULTIPLIER);

    /// <summary>Whether steps can be heard.</summary>
    public IReadOnlyReactiveProperty<bool> IsPlayingMovingAnimation => isPlayingMovingAnimation;

    /// <summary>Whether the character has no owner, so that the server controls it.</summary>
    public bool IsNpc => !HasOwner;

    public void TriggerAttack()
    {
        NetworkAnimator.ResetTrigger(ANIMATOR_TRIGGER_PARAM_CANCEL_ATTACK);
        NetworkAnimator.SetTrigger(ANIMATOR_TRIGGER_PARAM_TRIGGER_ATTACK);
    }

    public void CancelAttack()
    {
        NetworkAnimator.ResetTrigger(ANIMATOR_TRIGGER_PARAM_TRIGGER_ATTACK);
        NetworkAnimator.SetTrigger(ANIMATOR_TRIGGER_PARAM_CANCEL_ATTACK);
    }

    public void TriggerWindUp() => NetworkAnimator.SetTrigger(ANIMATOR_TRIGGER_PARAM_TRIGGER_WIND_UP);

    public void TriggerThrow() => NetworkAnimator.SetTrigger(ANIMATOR_TRIGGER_PARAM_TRIGGER_THROW);

    public void TriggerVictory()
    {
        NetworkAnimator.ResetTrigger(ANIMATOR_TRIGGER_PARAM_CANCEL_VICTORY);
        NetworkAnimator.ResetTrigger(ANIMATOR_TRIGGER_PARAM_TRIGGER_VICTORY);
        NetworkAnimator.SetTrigger(ANIMATOR_TRIGGER_PARAM_TRIGGER_VICTORY);
    }

    public void CancelVictory()
    {
        NetworkAnimator.ResetTrigger(ANIMATOR_TRIGGER_PARAM_TRIGGER_VICTORY);
        NetworkAnimator.ResetTrigger(ANIMATOR_TRIGGER_PARAM_CANCEL_VICTORY);
        NetworkAnimator.SetTrigger(ANIMATOR_TRIGGER_PARAM_CANCEL_VICTORY);
    }

    /// <summary>Sends the speed from the server to the client that drives the animator.</summary>
    public void CmdUpdateMoveSpeedMultiplier(Connection? connection, float currentMoveSpeed) =>
        updateMoveSpeedMultiplier.Send(currentMoveSpeed, connection);

    public void UpdateMoveSpeedMultiplier(float currentMoveSpeed)
    {
        life.HasMoveSpeed = true;
        animator.SetFloat(ANIMATOR_FLOAT_PARAM_MOVE_SPEED_MULTIPLIER, currentMoveSpeed);
    }

    protected override void Register(NetworkMembers members) => members.Add(updateMoveSpeedMultiplier, UpdateMoveSpeedMultiplier);

    protected override void Created()
    {
        animator = NetworkAnimator.Animator;
        playerEntity = Get<PlayerEntity>()!;
        weaponManager = Get<WeaponManager>()!;
        gadgetManager = Get<GadgetManager>()!;
        characterInventory = Get<CharacterInventory>()!;
        characterVisibility = Get<CharacterVisibility>()!;
        weaponManager.WeaponAbility.Listen(this, TakeUpWeapon);
    }

    protected override void ServerStarted()
    {
        abilityRepository = ServiceLocator.Resolve<IAbilityRepository>();
        MoveSpeedAttributeChangedEventTrigger.RegisterEvent(OnMoveSpeedAttributeChanged, 0);
        playerEntity.IsAlive.CombineLatest(playerEntity.HasVictory, (alive, victory) => !alive && !victory)
            .Listen(this, serverDisposables, isDead => NetworkAnimator.SetBool(ANIMATOR_BOOL_PARAM_IS_DEAD, isDead));
        playerEntity.HasVictory.FirstTrue().Listen(this, serverDisposables, _ => TriggerVictory());
    }

    protected override void ClientStarted()
    {
        abilityRepository = ServiceLocator.Resolve<IAbilityRepository>();
        InitializeClient();
        HandleVfx();
        DamageEvent.OnClientTrigger += HandleDamageEvent;
    }

    protected override void ServerOwnershipChanged()
    {
        serverOwnershipDisposables.Clear();
        if (IsNpc)
            InitializeOwner(serverOwnershipDisposables);
    }

    protected override void ClientOwnershipChanged()
    {
        clientOwnershipDisposables.Clear();
        if (IsOwner)
            InitializeOwner(clientOwnershipDisposables);

        // Whether this is a bot depends on its team, which is only known after the start.
        playerEntity.HasVictory.FirstTrue().Where(_ => playerEntity.IsBot())
            .Listen(this, clientOwnershipDisposables, _ => playerEntity.BotBehaviour.CmdDeactivateOnDead(false));
    }

    protected override void ClientStopped()
    {
        clientDisposables.Clear();
        clientOwnershipDisposables.Clear();
        DamageEvent.OnClientTrigger -= HandleDamageEvent;
        ReleaseVisuals();
        CleanupVfx();
        if (!IsServer)
            ResetFields();
    }

    protected override void ServerStopped()
    {
        serverDisposables.Clear();
        serverOwnershipDisposables.Clear();
        MoveSpeedAttributeChangedEventTrigger.UnregisterEvent(OnMoveSpeedAttributeChanged);
        ResetFields();
    }

    /// <summary>On the server: passes the new speed on to the peer that drives the animator.</summary>
    private void OnMoveSpeedAttributeChanged(SceneObject attributeSystemObject, float prevValue, float currentValue)
    {
        if (attributeSystemObject != Object)
            return;

        if (IsNpc)
            UpdateMoveSpeedMultiplier(currentValue);
        else
            CmdUpdateMoveSpeedMultiplier(Owner, currentValue);
    }

    private void ResetFields()
    {
        life = default;
        ResetDriver();
        ResetView();
    }

    /// <summary>
    /// The state of one life, except for observable values. It is reset before the pooled character is used again.
    /// </summary>
    private struct Life
    {
        public float TargetVerticalMovement;
        public float TargetHorizontalMovement;
        public bool HasMoveSpeed;
        public bool IsWeaponAbilityFullAuto;
        public int UpperBodyState;
        public CharacterUpperBodyAction PrevUpperBodyAction;
        public float PrevLoopTime;
        public float ArmsRestFor;
        public MovementAbilityScriptableObject? FullBodyInMatchAbilityData;

        /// <summary>Whether a movement ability is active, which also turns the character.</summary>
        public bool Moves;
        public Vector3 Facing;
        public int FacesShotFor;
        public Quaternion ShownRotation;
    }
}
