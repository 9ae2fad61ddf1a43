using Borvane.Animation;
using Borvane.Game.Abilities;
using Borvane.Game.Bots;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Game.Items;
using Borvane.Game.Match;
using Borvane.Protocol.Matchmaking;

namespace Borvane.Game.Character;

/// <summary>
/// The main component of every character in a match: its identity, its states and references to its other components. On the
/// owner its values are predicted, elsewhere they are the server's.
/// </summary>
public sealed partial class PlayerEntity : NetworkComponent, IPlayerEntity, IWeaponUserEntity
{
    private const float SlowInterval = 0.1f;

    private readonly ReactivePropertySync<PlayerLoadOutData?> playerLoadOutData = new(null, SlowInterval);
    private readonly ReactivePropertySync<string?> playerName = new("");
    private readonly ReactivePropertySync<string?> playerId = new("", SlowInterval);

    // A player's credentials: they stay on the server.
    private readonly ReactiveProperty<string?> walletId = new("");
    private readonly ReactiveProperty<string?> sessionId = new("");

    private readonly SyncValue<int> teamId = new(Constants.TEAM_ID_NONE, SlowInterval);
    private readonly ReactivePropertySync<CharacterStates> currentStates = new();
    private readonly ReactivePropertySync<bool> isMovementControlDisabled = new();
    private readonly ReactivePropertySync<bool> isRotationControlDisabled = new();
    private readonly ReactivePropertySync<KillerEntityData?> killerData = new();
    private readonly ReactivePropertySync<bool> hasVictory = new();
    private readonly ReactivePropertySync<bool> isRegenerating = new();

    private readonly CompositeDisposable networkDisposables = [];
    private readonly CompositeDisposable serverDisposables = [];
    private readonly CompositeDisposable clientDisposables = [];
    private readonly CompositeDisposable ownershipDisposables = [];

    public required CharacterSettings Settings { get; init; }

    public required CharacterControl CharacterControl { get; init; }

    public required AbilitySystemCharacter ServerAbilitySystemCharacter { get; init; }

    public required AbilitySystemCharacter PredictedAbilitySystemCharacter { get; init; }

    public required WeaponManager WeaponManager { get; init; }

    public required GadgetManager GadgetManager { get; init; }

    public required AbilityManager AbilityManager { get; init; }

    public required CharacterInventory CharacterInventory { get; init; }

    public required CharacterVisibility CharacterVisibility { get; init; }

    public required CharacterAnimator CharacterAnimator { get; init; }

    public required BotBehaviour BotBehaviour { get; init; }

    public required PlayerInput PlayerInput { get; init; }

    public required NavigationAgent NavMeshAgent { get; init; }

    public required NavMeshAgentSync NavMeshAgentSync { get; init; }

    /// <summary>The parent of all visuals of the character.</summary>
    public required SceneObject GraphicalObject { get; init; }

    /// <summary>The shape that shots and kicks hit.</summary>
    public required CapsuleShape HitShape { get; init; }

    public IReadOnlyReactiveProperty<PlayerLoadOutData?> PlayerLoadOutData => playerLoadOutData;

    public IReadOnlyReactiveProperty<string?> PlayerName => playerName;

    public IReadOnlyReactiveProperty<string?> PlayerId => playerId;

    public IReadOnlyReactiveProperty<string?> WalletId => walletId;

    public IReadOnlyReactiveProperty<string?> SessionId => sessionId;

    public IReadOnlyReactiveProperty<KillerEntityData?> KillerData => killerData;

    public IReadOnlyReactiveProperty<bool> HasVictory => hasVictory;

    public IReadOnlyReactiveProperty<bool> IsRegenerating => isRegenerating;

    /// <summary>The character that eliminated this one. Only known on the server.</summary>
    public PlayerEntity? KillerEntity { get; private set; }

    /// <summary>True from the start of its network life to its end.</summary>
    public bool IsValid { get; private set; }

    /// <summary>The input source of the character on its owner.</summary>
    public CharacterControl.InputSource ClientOwnerInputSource { get; set; } = CharacterControl.InputSource.Player;

    public AbilitySystemCharacter AbilitySystemCharacter => IsPredicted ? PredictedAbilitySystemCharacter : ServerAbilitySystemCharacter;

    public BaseAttributeComponent AttributeComponent => AbilitySystemCharacter.AttributeComponent;

    public bool IsHumanPlayer => BotBehaviour.IsHumanPlayer;

    public bool IsUsingAimAssist => CharacterControl.IsUsingAimAssist;

    public XrayObject? XrayObject => CharacterVisibility.XrayObject;

    public CharacterVisibilityState CharacterVisibilityState => CharacterVisibility.CharacterVisibilityState;

    public bool IsHiddenInCover => CharacterVisibilityState == CharacterVisibilityState.HiddenInCover;

    public string CurrentWeaponId => WeaponManager.WeaponAbility.Value?.Id.Id ?? "";

    public WeaponAbilityScriptableObject? ActiveWeaponAbility => CharacterInventory.GetSelectedWeaponData();

    public WeaponAbilityScriptableObject? InactiveWeaponAbility => CharacterInventory.GetFirstUnselectedWeaponData();

    public WeaponRarity InactiveWeaponRarity => InactiveWeaponAbility?.WeaponRarity ?? 0;

    /// <summary>Returns the character that is responsible for a source of damage: for an aircraft, its caster.</summary>
    public static PlayerEntity? AuthorOf(AbilitySystemCharacter? source) => source?.Get<PlayerEntity>() ?? source?.Get<AircraftEntity>()?.Caster;

    public void SetPlayerLoadOutData(PlayerLoadOutData? loadOut)
    {
        walletId.Value = loadOut?.WalletId ?? "";
        sessionId.Value = loadOut?.SessionId ?? "";
        var shown = loadOut?.Clone();
        shown?.WalletId = shown.SessionId = "";
        playerLoadOutData.Value = shown;
    }

    public void SetPlayerId(string id) => playerId.Value = id;

    public void SetRegeneratingState(bool value) => isRegenerating.Value = value;

    /// <summary>On the server: makes this character the winner.</summary>
    public void SetVictory()
    {
        hasVictory.Value = true;
        isMovementControlDisabled.Value = true;
        isRotationControlDisabled.Value = true;
        if (!ServiceLocator.TryResolve<MatchSessionModel>(out var session))
            return;

        foreach (var spectator in session.SpectatorsInMatch)
            spectator.SetWinner(this);
    }

    /// <summary>On the server: kills the character without a killer, as in a deadly area.</summary>
    public void ServerCmdKillSelf()
    {
        if (CheckServer())
            AttributeComponent.SetAttributeBaseValue(HealthAttribute, 0);
    }

    /// <summary>On the server: stores who killed the character.</summary>
    public void SetKilledByEntity(AbilitySystemCharacter source)
    {
        if (AuthorOf(source) is not { } killer)
        {
            killerData.Value = source.Get<ShrinkingRingSystem>() is null ? null : new("", "", KillerType.ShrinkingRing);
            return;
        }

        KillerEntity = killer;
        killerData.Value = new(killer.PlayerName.Value, killer.PlayerLoadOutData.Value?.CharacterItemId, KillerType.Player);
    }

    /// <summary>On the server: whether the character carries the given weapon.</summary>
    public bool HasAbility(AbstractAbilityScriptableObject ability) =>
        CheckServer() && ability is WeaponAbilityScriptableObject weapon && CharacterInventory.HasAbility(weapon);

    public int GetNetworkObjectId() => ObjectId;

    public Vector3 GetPosition() => Position;

    public void RefreshCharacterStates(ISet<GameplayTag> grantedTags)
    {
        if (IsServer)
            ServerStateManager.RefreshCharacterStates(grantedTags);
    }

    protected override void Register(NetworkMembers members) => members
        .Add(
            playerLoadOutData,
            playerName,
            playerId,
            teamId,
            currentStates,
            isMovementControlDisabled,
            isRotationControlDisabled,
            killerData,
            hasVictory,
            isRegenerating)
        .Add(cmdDebugSetAttribute, wish =>
        {
            if (ServerDebugging.IsOn)
                SetAttributeValue(wish.Attribute, wish.Value);
        });
}
