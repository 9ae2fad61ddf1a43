using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Items;
using Borvane.Mixed.Character;
using static Borvane.Animation.Generated.CharacterAnimatorParameterHash;

namespace Borvane.Animation;

/// <summary>
/// Moves a character's body. The owner's client drives the animator, for bots the server; everybody else sees what it does.
/// Each client reads from the animator what there is to see and hear beside the body.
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

    /// <summary>What shows that somebody fell, won or lost.</summary>
    public static IReadOnlyCollection<int> Endings { get; } =
    [
        ANIMATOR_BOOL_PARAM_IS_DEAD,
        ANIMATOR_TRIGGER_PARAM_TRIGGER_VICTORY,
        ANIMATOR_TRIGGER_PARAM_CANCEL_VICTORY,
        ANIMATOR_TRIGGER_PARAM_TRIGGER_DEFEAT,
    ];

    public required NetworkAnimator NetworkAnimator { get; init; }

    public required CharacterRuntimeAnimatorControllerSetting ControllerSetting { get; init; }

    /// <summary>Carries the character's visual, and turns on its own.</summary>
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

    /// <summary>Nobody's: the server moves it.</summary>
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

    /// <summary>From the server to the client that drives the animator.</summary>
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

        // Whose team it is shows only after the start.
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

    /// <summary>On the server: whoever drives the animator hears of the new speed.</summary>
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

    /// <summary>What one life changes, but for what others listen to: the next one of the same body begins without it.</summary>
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

        /// <summary>In the middle of a movement ability, which also turns him.</summary>
        public bool Moves;
        public Vector3 Facing;
        public int FacesShotFor;
        public Quaternion ShownRotation;
    }
}
