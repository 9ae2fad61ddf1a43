using Borvane.Game.Character;

namespace Borvane.Game.Bots;

public enum BotBehaviourType
{
    Npc = 0,
    PlayerBot = 1,
}

/// <summary>The brain of a character that no human drives: where it goes and what it aims at.</summary>
public sealed class BotBehaviour : NetworkComponent, ICharacterInput
{
    private readonly NetworkCall<bool> cmdDeactivateOnDead = new(CallKind.PublicServer);
    private readonly ReactiveProperty<BotBehaviourType> botType = new(BotBehaviourType.Npc);
    private Vector2 movementInput;
    private Vector3 attackPosition;
    private bool canResetInput;

    public int Id { get; private set; }

    public string BotName { get; private set; } = "";

    public IReadOnlyReactiveProperty<BotBehaviourType> BotType => botType;

    public PlayerEntity PlayerEntity { get; private set; } = null!;

    public bool IsHumanPlayer => HasOwner;

    public CharacterActions CharacterActions { get; private set; }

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

    public void Initialize(int id, string botName, BotBehaviourType type)
    {
        Id = id;
        BotName = botName;
        botType.SetValueAndForceNotify(type);
    }

    public void Move(Vector2 movement) => movementInput = movement;

    public void CastAtPosition(Vector3 firePosition)
    {
        attackPosition = firePosition;
        CharacterActions |= CharacterActions.Attack;
    }

    public void StopCast() => CharacterActions &= ~CharacterActions.Attack;

    public void Reload() => CharacterActions |= CharacterActions.Reload;

    public void ResetInput() => canResetInput = true;

    public void ResetInputImmediate() => CharacterActions = CharacterActions.None;

    public Vector2 GetMovementInput() => movementInput;

    public Vector2 GetAimInput(float minDistance, float maxDistance) => Vector2.Zero;

    public Vector3 GetAttackPosition() =>
        IsAttacking ? attackPosition : Position + new Vector3(movementInput.X, 0, movementInput.Y);

    /// <summary>Asks the server to let a bot rest whose match is over.</summary>
    public void CmdDeactivateOnDead(bool isAlive) => cmdDeactivateOnDead.Send(isAlive);

    protected override void Register(NetworkMembers members) => members.Add(cmdDeactivateOnDead, isAlive =>
    {
        if (!isAlive && !HasOwner && (PlayerEntity.HasVictory.Value || !PlayerEntity.IsAlive.Value))
            PlayerEntity.CharacterControl.SetInputSource(CharacterControl.InputSource.None);
    });

    protected override void Created() => PlayerEntity = Get<PlayerEntity>()!;

    protected override void ServerOwnershipChanged() =>
        PlayerEntity.CharacterControl.SetInputSource(IsHumanPlayer ? CharacterControl.InputSource.None : CharacterControl.InputSource.Bot);

    protected override void ClientOwnershipChanged()
    {
        if (!IsServer || IsOwner)
            PlayerEntity.CharacterControl.SetInputSource(IsOwner ? PlayerEntity.ClientOwnerInputSource : CharacterControl.InputSource.None);
    }

    protected override void NetworkStopped() => (movementInput, canResetInput, CharacterActions) = (default, false, CharacterActions.None);

    protected override void Update()
    {
        if (!canResetInput)
            return;

        canResetInput = false;
        ResetInputImmediate();
    }

    private bool Has(CharacterActions action) => (CharacterActions & action) != 0;
}
