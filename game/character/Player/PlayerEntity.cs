using Borvane.Animation;
using Borvane.Game.Abilities;
using Borvane.Game.Bots;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Game.Items;
using Borvane.Protocol.Matchmaking;

namespace Borvane.Game.Character;

/// <summary>
/// The root of every character in a match: who it is, which state it is in, and the way to all its other parts. The owner
/// reads its own predicted state here, everybody else the server's.
/// </summary>
public sealed partial class PlayerEntity : NetworkComponent, IPlayerEntity, IWeaponUserEntity
{
    private const float SlowInterval = 0.1f;

    private readonly ReactivePropertySync<PlayerLoadOutData?> playerLoadOutData = new(null, SlowInterval);
    private readonly ReactivePropertySync<string?> playerName = new("");
    private readonly ReactivePropertySync<string?> playerId = new("", SlowInterval);
    private readonly ReactivePropertySync<string?> walletId = new("", SlowInterval);
    private readonly ReactivePropertySync<string?> sessionId = new("", SlowInterval);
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
    private CharacterStateManager? predictedStateManager;
    private CharacterStateManager? serverStateManager;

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

    /// <summary>Carries everything that is seen of the character.</summary>
    public required SceneObject GraphicalObject { get; init; }

    public IReadOnlyReactiveProperty<PlayerLoadOutData?> PlayerLoadOutData => playerLoadOutData;

    public IReadOnlyReactiveProperty<string?> PlayerName => playerName;

    public IReadOnlyReactiveProperty<string?> PlayerId => playerId;

    public IReadOnlyReactiveProperty<string?> WalletId => walletId;

    public IReadOnlyReactiveProperty<string?> SessionId => sessionId;

    public IReadOnlyReactiveProperty<KillerEntityData?> KillerData => killerData;

    public IReadOnlyReactiveProperty<bool> HasVictory => hasVictory;

    public IReadOnlyReactiveProperty<bool> IsRegenerating => isRegenerating;

    /// <summary>Who eliminated it, on the server.</summary>
    public PlayerEntity? KillerEntity { get; private set; }

    /// <summary>True from the start of its network life to its end.</summary>
    public bool IsValid { get; private set; }

    /// <summary>What drives the character on its owner's side.</summary>
    public CharacterControl.InputSource ClientOwnerInputSource { get; set; } = CharacterControl.InputSource.Player;

    /// <summary>Whether this process runs ahead of the server for it.</summary>
    public bool IsPredicted => NetworkObject is not null && IsOwner && IsClient && !IsServer;

    public AbilitySystemCharacter AbilitySystemCharacter => IsPredicted ? PredictedAbilitySystemCharacter : ServerAbilitySystemCharacter;

    public BaseAttributeComponent AttributeComponent => AbilitySystemCharacter.AttributeComponent;

    public CharacterStateManager CharacterStateManager => IsPredicted ? PredictedStateManager : ServerStateManager;

    public bool IsHumanPlayer => BotBehaviour.IsHumanPlayer;

    public bool IsUsingAimAssist => CharacterControl.IsUsingAimAssist;

    public bool IsHiddenInCover => CharacterVisibility.CharacterVisibilityState == CharacterVisibilityState.HiddenInCover;

    public string CurrentWeaponId => WeaponManager.WeaponAbility.Value?.Id.Id ?? "";

    public WeaponAbilityScriptableObject? ActiveWeaponAbility => CharacterInventory.GetSelectedWeaponData();

    public WeaponAbilityScriptableObject? InactiveWeaponAbility => CharacterInventory.GetFirstUnselectedWeaponData();

    public WeaponRarity InactiveWeaponRarity => InactiveWeaponAbility?.WeaponRarity ?? 0;

    public IReadOnlyReactiveProperty<bool> IsSpawningIn => CharacterStateManager.IsSpawningIn;

    public new IReadOnlyReactiveProperty<bool> IsAlive => CharacterStateManager.IsAlive;

    public IReadOnlyReactiveProperty<bool> IsSpawningOut => CharacterStateManager.IsSpawningOut;

    public IReadOnlyReactiveProperty<bool> IsPickingUpWeapon => CharacterStateManager.IsPickingUpWeapon;

    public IReadOnlyReactiveProperty<bool> IsSwitchingWeapon => CharacterStateManager.IsSwitchingWeapon;

    public IReadOnlyReactiveProperty<bool> IsReloading => CharacterStateManager.IsReloading;

    public IReadOnlyReactiveProperty<bool> IsAttacking => CharacterStateManager.IsAttacking;

    public IReadOnlyReactiveProperty<bool> IsInvincible => CharacterStateManager.IsInvincible;

    public IReadOnlyReactiveProperty<bool> IsKnockedBack => CharacterStateManager.IsKnockedBack;

    public IReadOnlyReactiveProperty<bool> IsStunned => CharacterStateManager.IsStunned;

    public IReadOnlyReactiveProperty<bool> IsBurning => CharacterStateManager.IsBurning;

    public IReadOnlyReactiveProperty<bool> IsWindingUpGadget => CharacterStateManager.IsWindingUpGadget;

    public IReadOnlyReactiveProperty<bool> IsThrowingGadget => CharacterStateManager.IsThrowingGadget;

    public IReadOnlyReactiveProperty<bool> IsDodgeRolling => CharacterStateManager.IsDodgeRolling;

    public IReadOnlyReactiveProperty<bool> IsCharging => CharacterStateManager.IsCharging;

    public IReadOnlyReactiveProperty<bool> IsDashing => CharacterStateManager.IsDashing;

    public IReadOnlyReactiveProperty<bool> IsFlyingKicking => CharacterStateManager.IsFlyingKicking;

    public IReadOnlyReactiveProperty<bool> IsMovementControlDisabled => CharacterStateManager.IsMovementControlDisabled;

    public IReadOnlyReactiveProperty<bool> IsRotationControlDisabled => CharacterStateManager.IsRotationControlDisabled;

    // Built when first asked: other parts ask before this one wakes.
    private CharacterStateManager PredictedStateManager => predictedStateManager ??= new(
        WeaponManager, Settings.TagSetting, new ReactiveProperty<CharacterStates>(), new ReactiveProperty<bool>(), new ReactiveProperty<bool>());

    private CharacterStateManager ServerStateManager => serverStateManager ??= new(
        WeaponManager, Settings.TagSetting, currentStates, isMovementControlDisabled, isRotationControlDisabled);

    public void SetPlayerLoadOutData(PlayerLoadOutData? loadOut) => playerLoadOutData.Value = loadOut;

    public void SetPlayerId(string id) => playerId.Value = id;

    public void SetRegeneratingState(bool value) => isRegenerating.Value = value;

    /// <summary>On the server: this one is left.</summary>
    public void SetVictory()
    {
        hasVictory.Value = true;
        isMovementControlDisabled.Value = true;
        isRotationControlDisabled.Value = true;
        if (!ServiceLocator.TryResolve<MatchSessionModel>(out var session))
            return;

        foreach (var spectator in session!.SpectatorsInMatch)
            spectator.SetWinner(this);
    }

    /// <summary>On the server: dies of itself, as in a deadly place.</summary>
    public void ServerCmdKillSelf()
    {
        if (IsServer)
            AttributeComponent.SetAttributeBaseValue(Settings.Health, 0);
        else
            Log.Warning("Only the server ends a character.", this);
    }

    /// <summary>On the server: notes whose deed its death was. An aircraft's is its caster's.</summary>
    public void SetKilledByEntity(AbilitySystemCharacter source)
    {
        var killer = source.Get<PlayerEntity>() ?? source.Get<AircraftEntity>()?.Caster;
        if (killer is null)
        {
            killerData.Value = source.Get<Match.ShrinkingRingSystem>() is null ? null : new("", "", KillerType.ShrinkingRing);
            return;
        }

        KillerEntity = killer;
        killerData.Value = new(killer.PlayerName.Value, killer.PlayerLoadOutData.Value?.CharacterItemId, KillerType.Player);
    }

    public bool HasAbility(AbstractAbilityScriptableObject ability) =>
        IsServer && ability is WeaponAbilityScriptableObject && CharacterInventory.HasAbility(ability);

    public int GetNetworkObjectId() => ObjectId;

    public Vector3 GetPosition() => Position;

    public float GetAttributeValue(AttributeScriptableObject attribute) => AbilitySystemCharacter.CurrentOf(attribute);

    public void RefreshCharacterStates(ISet<GameplayTag> grantedTags)
    {
        if (IsServer)
            ServerStateManager.RefreshCharacterStates(grantedTags);
    }

    protected override void Register(NetworkMembers members) => members.Add(
        playerLoadOutData,
        playerName,
        playerId,
        walletId,
        sessionId,
        teamId,
        currentStates,
        isMovementControlDisabled,
        isRotationControlDisabled,
        killerData,
        hasVictory,
        isRegenerating);
}
