using Borvane.Game.Abilities;
using Borvane.Game.Character;

namespace Borvane.Game.Bots;

public enum BotBehaviourType
{
    /// <summary>Lives on the map and harms nobody.</summary>
    Npc = 0,

    /// <summary>Takes a player's place in a match.</summary>
    PlayerBot = 1,
}

public enum BotAbilityType : byte
{
    None = 0,
    Weapon = 1,
}

/// <summary>
/// The hands and eyes of a bot: what it decides to do becomes the same input that a human gives. Every character has one; it
/// works only where no human plays.
/// </summary>
public sealed partial class BotBehaviour : NetworkComponent, ICharacterInput
{
    private readonly NetworkCall<bool> cmdDeactivateOnDead = new(CallKind.PublicServer);
    private readonly ReactiveProperty<BotBehaviourType> botType = new();
    private readonly CompositeDisposable disposables = [];
    private PlayerEntity? playerEntity;
    private BotMind? mind;
    private Vector3 attackPosition;
    private Vector2 movementInput;
    private bool canResetInput;

    public BotBehaviour()
    {
        isTarget = other => other != this && !other.IsInCover && other.PlayerEntity.IsAlive.Value;
        isHealth = thing => IsOfUseTo(PlayerEntity.HealthAttribute, thing);
        isArmour = thing => IsOfUseTo(PlayerEntity.ArmourAttribute, thing);
        IsEnabled = false;
    }

    /// <summary>Metres within which it looks for others and for things.</summary>
    public float ItemFilteringMaxDistance { get; init; } = 20;

    // Others ask before this one wakes.
    public PlayerEntity PlayerEntity => playerEntity ??= Get<PlayerEntity>()!;

    public BotBehaviour Self => this;

    public NavigationAgent MovementAgent => PlayerEntity.NavMeshAgent;

    public float DefaultStoppingDistance => MovementAgent.StoppingDistance;

    public int Id { get; private set; }

    public string BotName { get; private set; } = "";

    public IReadOnlyReactiveProperty<BotBehaviourType> BotType => botType;

    public bool IsHumanPlayer => HasOwner;

    public bool IsInCover => PlayerEntity.IsHiddenInCover;

    public bool IsActionDisabled => PlayerEntity.IsStunned.Value;

    /// <summary>How high above the ground it fires.</summary>
    public float AbilityHeight => PlayerEntity.AbilitySystemCharacter.AbilityPosition.Y;

    /// <summary>The share of the weapon's cooldown that is still to run.</summary>
    public float WeaponCooldown => PlayerEntity.WeaponManager.WeaponAbilitySpec is { } weapon ? GetCooldown(weapon) : 0;

    internal BotMind Mind => mind ??= Get<BotMind>()!;

    public CharacterActions CharacterActions { get; set; }

    public AimControl AimControl => AimControl.TargetSelect;

    public AimAbilityType AimAbilityType => AimAbilityType.None;

    public bool IsAiming => Has(CharacterActions.Aim);

    public bool IsCancellingAim => false;

    public bool EnableAimAssist => false;

    public bool IsAttacking => Has(CharacterActions.Attack);

    public bool IsReloading => Has(CharacterActions.Reload);

    public bool IsSwapping => Has(CharacterActions.IsSwapping);

    public int WeaponSlot => 0;

    public bool IsCastingSupportAbility => Has(CharacterActions.SupportAbility);

    public bool IsCastingHeroAbility => Has(CharacterActions.HeroAbility);

    public bool IsCastingGadgetAbility => Has(CharacterActions.GadgetAbility);

    public Vector3 AttackDirection { get; set; }

    public static float GetCooldown(AbilitySpec ability)
    {
        var time = ability.CheckCooldown();
        return time.TotalDuration == 0 ? 0 : time.TimeRemaining / time.TotalDuration;
    }

    /// <summary>The name comes first: the character takes it over when the type changes.</summary>
    public void Initialize(int id, string botName, BotBehaviourType type)
    {
        Id = id;
        BotName = botName;
        botType.Value = type;
    }

    public void CastAtPlayer(BotBehaviour target, float firingAngleSpread, BotAbilityType type) =>
        CastAtPosition(target.Position, firingAngleSpread, type);

    /// <summary>Aims beside a point, by up to half of an angle to either side.</summary>
    public void CastAtPosition(Vector3 firePosition, float firingAngleSpread, BotAbilityType type)
    {
        var angle = World.Random.Range(-firingAngleSpread / 2, firingAngleSpread / 2);
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(angle));
        CastAtPosition(Position + Vector3.Transform(firePosition - Position, turn), type);
    }

    public void CastForward(BotAbilityType type, float range) => CastAtPosition(Position + Object.Forward * range, type);

    /// <summary>Aims at a point and, with a weapon, pulls the trigger until it is let go.</summary>
    public void CastAtPosition(Vector3 firePosition, BotAbilityType type)
    {
        if (IsActionDisabled)
            return;

        PlayerEntity.Rotation = Rotations.Look((firePosition - Position).Flat());
        attackPosition = firePosition;
        CharacterActions |= type == BotAbilityType.Weapon ? CharacterActions.Attack | CharacterActions.Aim : CharacterActions.Aim;
    }

    /// <summary>Lets go of the trigger and looks ahead again.</summary>
    public void StopCast() => CharacterActions &= ~(CharacterActions.Attack | CharacterActions.Aim);

    public void Reload() => CharacterActions |= CharacterActions.Reload;

    public void StopReload() => CharacterActions &= ~CharacterActions.Reload;

    public void Move(Vector2 movement) => movementInput = movement;

    public float GetHealthPercentage() => PlayerEntity.HealthPercentage;

    public float GetArmourPercentage() => PlayerEntity.ArmourPercentage;

    /// <summary>On a client: the match is over for this bot.</summary>
    public void CmdDeactivateOnDead(bool isAlive) => cmdDeactivateOnDead.Send(isAlive);

    public void ResetInput() => canResetInput = true;

    public void ResetInputImmediate() => CharacterActions = CharacterActions.None;

    public Vector2 GetMovementInput() => movementInput;

    public Vector2 GetAimInput(float minDistance, float maxDistance) => Vector2.Zero;

    /// <summary>Where it aims; else a step ahead on its way.</summary>
    public Vector3 GetAttackPosition() => IsAiming && !IsActionDisabled
        ? attackPosition
        : new(Position.X + movementInput.X, AbilityHeight, Position.Z + movementInput.Y);

    protected override void Register(NetworkMembers members) => members.Add(cmdDeactivateOnDead, isAlive =>
    {
        if (!IsHumanPlayer && (PlayerEntity.HasVictory.Value || !PlayerEntity.IsAlive.Value))
            DeactivateOnDead(isAlive);
    });

    protected override void ServerStarted()
    {
        UpdateNpcComponentsEnabled(!IsHumanPlayer);
        PlayerEntity.IsAlive.Listen(this, disposables, DeactivateOnDead);
    }

    protected override void ServerOwnershipChanged() => UpdateNpcComponentsEnabled(!IsHumanPlayer);

    protected override void ClientOwnershipChanged()
    {
        if (HasOwner)
            UpdateNpcComponentsEnabled(PlayerEntity.ClientOwnerInputSource == CharacterControl.InputSource.Bot);
    }

    protected override void Update()
    {
        if (canResetInput || IsActionDisabled)
        {
            canResetInput = false;
            CharacterActions = CharacterActions.None;
        }
    }

    protected override void ServerStopped() => Clear();

    protected override void ClientStopped()
    {
        if (!IsServer)
            Clear();
    }

    private bool Has(CharacterActions action) => (CharacterActions & action) != 0;

    private void Clear()
    {
        disposables.Clear();
        canResetInput = false;
        movementInput = default;
        attackPosition = default;
        safeZone = default;
        Release();
        botType.Value = BotBehaviourType.Npc;
    }

    private void DeactivateOnDead(bool isAlive)
    {
        if (!isAlive)
            Release();
    }

    /// <summary>Nobody drives the character any more.</summary>
    private void Release()
    {
        SetEnabled(false);
        PlayerEntity.CharacterControl.SetInputSource(CharacterControl.InputSource.None);
    }

    /// <summary>Hands the character to its bot, or to whoever plays it.</summary>
    private void UpdateNpcComponentsEnabled(bool isNpc)
    {
        SetEnabled(isNpc);
        PlayerEntity.CharacterControl.SetInputSource(
            isNpc ? CharacterControl.InputSource.Bot
            : IsOwner ? PlayerEntity.ClientOwnerInputSource
            : CharacterControl.InputSource.None);
    }

    private void SetEnabled(bool isNpc)
    {
        IsEnabled = isNpc;
        foreach (var part in (ReadOnlySpan<Component?>)[PlayerEntity.NavMeshAgent, PlayerEntity.NavMeshAgentSync, Mind])
            part?.IsEnabled = isNpc;
    }
}
