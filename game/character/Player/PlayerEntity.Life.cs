using Borvane.Game.Abilities;
using Borvane.Game.Bots;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Protocol.Matchmaking;

namespace Borvane.Game.Character;

/// <summary>
/// The start of a character, its setup from a load-out, and its end. A pooled character goes through this many times.
/// </summary>
public sealed partial class PlayerEntity
{
    private AttributeValue[]? dynamicAttributes;
    private AttributeValue[]? runtimeAttributes;

    protected override void NetworkStarted()
    {
        ServerStateManager.Initialize(networkDisposables);

        // Predicted states aren't synced, so they are still those from the end of the last life.
        PredictedStateManager.RefreshCharacterStates(PredictedAbilitySystemCharacter.GrantedGameplayTags);
        PredictedStateManager.Initialize(networkDisposables);
    }

    protected override void ServerStarted()
    {
        Initialize(serverDisposables, asServer: true);
        playerLoadOutData.Listen(this, serverDisposables, loadOut =>
        {
            if (loadOut is not null)
                SetUp(loadOut);
        });
        ServerAbilitySystemCharacter.RegisterEvent(RefreshCharacterStates, 0);
        ServerStateManager.IsAlive.Listen(this, serverDisposables, alive => CharacterControl.Mover.CanBeMet = alive);
        if (IsHumanPlayer)
        {
            teamId.Value = OwnerId;
        }
        else
        {
            BotBehaviour.BotType.Listen(this, serverDisposables, type =>
            {
                playerName.Value = BotBehaviour.BotName;
                teamId.Value = type == BotBehaviourType.PlayerBot ? Constants.TEAM_ID_BOT : Constants.TEAM_ID_NPC;
            });
        }

        CountAbilityUses();
        JoinInstances();
        RefreshCharacterStates(ServerAbilitySystemCharacter.GrantedGameplayTags);
    }

    protected override void ClientStarted()
    {
        if (ServiceLocator.TryResolve<PlayerManager>(out var players))
            players.Lose(this);

        playerLoadOutData.Listen(this, clientDisposables, loadOut =>
        {
            if (loadOut is null)
                return;

            ComputeAttributes(loadOut);
            PredictedAbilitySystemCharacter.AttributeComponent.InitialiseAttributeValues(runtimeAttributes!);
            CharacterInventory.ClientInitialize();
        });
        AbilityManager.InitializePrediction(PredictedAbilitySystemCharacter);
        if (!IsServer)
        {
            Initialize(clientDisposables, asServer: false);
            JoinInstances();
        }
    }

    protected override void ClientOwnershipChanged()
    {
        LetGo();
        if (IsOwner)
            TakeOver();
    }

    protected override void ServerStopped()
    {
        ServerAbilitySystemCharacter.UnregisterEvent(RefreshCharacterStates);
        if (ServiceLocator.TryResolve<MatchSessionModel>(out var session))
            session.PlayersInMatch.Remove(this);
    }

    protected override void ClientStopped() => LetGo();

    protected override void NetworkStopped()
    {
        LeaveInstances();
        serverDisposables.Clear();
        clientDisposables.Clear();
        networkDisposables.Clear();
        ResetMirrors();
        isMovementAbilityActive.Value = false;
        IsValid = false;
        KillerEntity = null;
        walletId.Value = "";
        sessionId.Value = "";
    }

    /// <summary>Runs on both sides. A character stops fighting when it dies and when the match ends.</summary>
    private void Initialize(CompositeDisposable group, bool asServer)
    {
        IsValid = true;

        // A dead character on the ground would block shots at those behind it.
        IsAlive.Listen(this, group, alive => HitShape.IsEnabled = alive);
        var matchState = ServiceLocator.Resolve<MatchSessionModel>().MatchState;
        IsAlive.CombineLatest(matchState, (alive, state) => !alive || state == ServerMatchState.EndGame)
            .Where(isOver => isOver)
            .Take(1)
            .Listen(this, group, _ => StopFighting(asServer));
        CharacterStateManager.IsMovementAbilityActive.Listen(this, group, moves => isMovementAbilityActive.Value = moves);
    }

    /// <summary>Makes this the local player's character.</summary>
    private void TakeOver()
    {
        if (ServiceLocator.TryResolve<PlayerManager>(out var players))
            players.PlayerEntity.Value = this;

        if (ServiceLocator.TryResolve<IStateEvents>(out var events))
        {
            events.JoinAsSpectator.Value = false;
            events.HasPlayerSpawned.Value = true;
        }

        PredictedAbilitySystemCharacter.RegisterEvent(PredictedStateManager.RefreshCharacterStates, 0);
        if (ServiceLocator.TryResolve<MatchSessionModel>(out var session))
            session.ResultPosition.Listen(this, ownershipDisposables, position => hasVictory.Value = position == 1);
    }

    private void LetGo()
    {
        ownershipDisposables.Clear();
        PredictedAbilitySystemCharacter.UnregisterEvent(PredictedStateManager.RefreshCharacterStates);
        if (ServiceLocator.TryResolve<PlayerManager>(out var players) && players.PlayerEntity.Value == this)
            players.PlayerEntity.Value = null;
    }

    /// <summary>Counts the uses of abilities for analytics. A move with several charges counts once, at its first charge.</summary>
    private void CountAbilityUses()
    {
        if (!ServiceLocator.TryResolve<ServerAnalyticService>(out var analytics))
            return;

        Count(AbilityType.HeroAbility, AbilityManager.GetAbilitySpec(AbilityType.HeroAbility)!);
        Count(AbilityType.SupportAbility, AbilityManager.GetAbilitySpec(AbilityType.SupportAbility)!);
        Count(AbilityType.GadgetAbility, GadgetManager.GadgetAbilitySpec);

        void Count(AbilityType type, IObservable<AbilitySpec?> slot) => slot
            .Select(spec => spec is IMovementAbilitySpec move ? move.FirstCharge : spec?.IsActive ?? Observable.Empty<bool>())
            .Switch()
            .Where(isUsed => isUsed)
            .Listen(this, serverDisposables, _ => analytics.IncreaseAbilityUsedCount(this, type));
    }

    private void StopFighting(bool asServer)
    {
        WeaponManager.StopFire(asServer);
        GadgetManager.CancelFire(asServer);
        AbilityManager.EndAbility(AbilityType.HeroAbility);
        AbilityManager.EndAbility(AbilityType.SupportAbility);
        AbilityManager.EndAbility(AbilityType.GadgetAbility);
    }

    /// <summary>On the server: sets the attributes first, then the components that use them, the weapons last.</summary>
    private void SetUp(PlayerLoadOutData loadOut)
    {
        if (IsHumanPlayer)
            playerName.Value = loadOut.PlayerName;

        ComputeAttributes(loadOut);
        ServerAbilitySystemCharacter.AttributeComponent.InitialiseAttributeValues(runtimeAttributes!);

        var items = ServiceLocator.Resolve<IItemRepository>();
        var abilities = ServiceLocator.Resolve<IAbilityRepository>();
        if (ServiceLocator.TryResolve<QuestSessionModel>(out var quests)
            && items.TryGetValue(loadOut.CharacterItemId, out var item)
            && item is CharacterItemData hero)
            quests.UpdateHeroClass(this, hero.HeroClass);

        GadgetManager.InitializeLoadOut(loadOut.GadgetAssetId, loadOut.GadgetItemId, items, abilities);
        AbilityManager.Initialize(
            this,
            Find(loadOut.CharacterDynamicData?.HeroAbilityId),
            Find(loadOut.CharacterDynamicData?.SupportAbilityId),
            GadgetManager.GadgetAbility.Value,
            [.. loadOut.PerksSlotData]);
        WeaponManager.ServerInitialize();
        CharacterInventory.ServerInitialize();

        // Health that rises from 0 triggers this by itself, but a character's first life begins with full health.
        Get<CharacterSpawnEffectHandler>()?.HandleSpawnIn();

        AbstractAbilityScriptableObject? Find(string? id) => id is null ? null : abilities.GetValueOrDefault(id);
    }

    /// <summary>Converts the hero's stat points to the character's initial attribute values.</summary>
    private void ComputeAttributes(PlayerLoadOutData loadOut)
    {
        var stats = loadOut.CharacterDynamicData?.StatValues;
        var count = stats?.Count ?? 0;
        if (dynamicAttributes?.Length != count)
            dynamicAttributes = new AttributeValue[count];

        for (var i = 0; i < count; i++)
        {
            NetworkedScriptableObjects.Instance!.TryGetAttribute(stats![i].Name, out var attribute);
            dynamicAttributes[i].Attribute = attribute;
            dynamicAttributes[i].BaseValue = stats[i].Value;
        }

        ServiceLocator.Resolve<ICharacterRepository>().GetRuntimeAttributeValues(ref runtimeAttributes, dynamicAttributes);
    }

    private void JoinInstances()
    {
        ServiceLocator.Resolve<InstancesManager<PlayerEntity>>().Register(this);
        ServiceLocator.Resolve<InstancesManager<BotBehaviour>>().Register(BotBehaviour);
    }

    private void LeaveInstances()
    {
        ServiceLocator.Resolve<InstancesManager<PlayerEntity>>().Unregister(this);
        ServiceLocator.Resolve<InstancesManager<BotBehaviour>>().Unregister(BotBehaviour);
    }
}
