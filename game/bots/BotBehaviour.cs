using Borvane.Game.Character;

namespace Borvane.Game.Bots;

public enum BotBehaviourType
{
    /// <summary>Lives on the map and harms nobody.</summary>
    Npc = 0,

    /// <summary>Takes a player's place in a match.</summary>
    PlayerBot = 1,
}

/// <summary>
/// Turns a bot's decisions into the same input that a human gives, and finds what is near the bot. Every character has one, but
/// it is only enabled where no human plays.
/// </summary>
public sealed partial class BotBehaviour : BotInput
{
    private readonly NetworkCall<bool> cmdDeactivateOnDead = new(CallKind.PublicServer);
    private readonly ReactiveProperty<BotBehaviourType> botType = new();
    private readonly CompositeDisposable disposables = [];
    private PlayerEntity? playerEntity;
    private BotMind? mind;

    public BotBehaviour()
    {
        isTarget = other => other != this && !other.IsInCover && other.PlayerEntity.IsAlive.Value;
        isHealth = thing => IsOfUseTo(PlayerEntity.HealthAttribute, thing);
        isArmour = thing => IsOfUseTo(PlayerEntity.ArmourAttribute, thing);
        IsEnabled = false;
    }

    // Other components use it before this one is created.
    public PlayerEntity PlayerEntity => playerEntity ??= Get<PlayerEntity>()!;

    public BotBehaviour Self => this;

    public override NavigationAgent MovementAgent => PlayerEntity.NavMeshAgent;

    public override float MoveSpeed => PlayerEntity.CharacterControl.MoveSpeed;

    public int Id { get; private set; }

    public string BotName { get; private set; } = "";

    public IReadOnlyReactiveProperty<BotBehaviourType> BotType => botType;

    public bool IsInCover => PlayerEntity.IsHiddenInCover;

    public override bool IsActionDisabled => PlayerEntity.IsStunned.Value;

    internal BotMind Mind => mind ??= Get<BotMind>()!;

    /// <summary>Sets the name before the type, because the character reads it when the type changes.</summary>
    public void Initialize(int id, string botName, BotBehaviourType type)
    {
        Id = id;
        BotName = botName;
        botType.Value = type;
    }

    public float GetHealthPercentage() => PlayerEntity.HealthPercentage;

    public float GetArmourPercentage() => PlayerEntity.ArmourPercentage;

    /// <summary>Tells the server, from a client, that the match is over for this bot.</summary>
    public void CmdDeactivateOnDead(bool isAlive) => cmdDeactivateOnDead.Send(isAlive);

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

    protected override void ServerStopped() => Clear();

    protected override void ClientStopped()
    {
        if (!IsServer)
            Clear();
    }

    private void Clear()
    {
        disposables.Clear();
        ForgetInput();
        safeZone = default;
        Release();
        botType.Value = BotBehaviourType.Npc;
    }

    private void DeactivateOnDead(bool isAlive)
    {
        if (!isAlive)
            Release();
    }

    /// <summary>Disables the bot, so that nothing controls the character any more.</summary>
    private void Release()
    {
        SetEnabled(false);
        PlayerEntity.CharacterControl.SetInputSource(CharacterControl.InputSource.None);
    }

    /// <summary>Gives control of the character to its bot or to its player.</summary>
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
