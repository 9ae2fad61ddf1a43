using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Game.Match;

namespace Borvane.Game.Items;

/// <summary>
/// Something that lies about. Who stands at it long enough has it; of several who do, the one who came first. The server
/// decides all of it.
/// </summary>
public sealed partial class Collectible : NetworkComponent
{
    private readonly SyncValue<float> collectionProgress = new(0, interval: 1 / 30f);
    private readonly SyncValue<float> collectionRadius = new(1, interval: 0.1f);
    private readonly NetworkCall<CollectedThing> handleOnCollected = new(CallKind.Observers);
    private readonly NetworkCall<ReachedThing> handleOnTriggerEnter = new(CallKind.Observers);
    private readonly NetworkCall<AbilitySystemCharacter?> handleOnTriggerExit = new(CallKind.Observers);
    private readonly NetworkCall<AbilitySystemCharacter?> setProgressColor = new(CallKind.Observers);
    private readonly List<AbilitySystemCharacter> currentCollectors = [];
    private readonly CompositeDisposable serverDisposables = [];
    private GameplayEffectSpec? collectibleEffect;

    public required XrayObject XrayObject { get; init; }

    public required CircularProgressView ProgressView { get; init; }

    /// <summary>Whoever comes into it may collect.</summary>
    public required SphereShape SphereCollider { get; init; }

    public required CollectibleAnimationData SpawnInAnimation { get; init; }

    /// <summary>What it is. Set before its spawn and known on the server only.</summary>
    public CollectibleData? CollectibleData { get; set; }

    /// <summary>Whether it came with the map, rather than from somebody who dropped it.</summary>
    public bool IsFromSpawner { get; set; }

    public string AnalyticCollectibleSpawnLocation { get; set; } = "";

    public bool IsAnimating => SpawnInAnimation.IsAnimated;

    public AbilitySystemCharacter? GetCurrentCollector() => currentCollectors.Count > 0 ? currentCollectors[0] : null;

    /// <summary>Before its spawn: where it flies to from where it is.</summary>
    public void SetTargetPosition(Vector3 target)
    {
        if (!Position.IsNear(target))
            SpawnInAnimation.Initialize(Position, target);
    }

    /// <summary>Whether it is any good to a character now.</summary>
    public bool CanBeCollectedBy(PlayerEntity player)
    {
        if (CollectibleData!.Ability is { } ability)
            return ability is not WeaponAbilityScriptableObject weapon || !player.CharacterInventory.HasAbility(weapon);

        if (CollectibleData.GameplayEffect is not { } effect || CollectibleData.ShouldAllowCollectionWhenFull)
            return true;

        foreach (var modifier in effect.GameplayEffect.Modifiers)
        {
            if (modifier.Attribute is { } attribute && player.AttributeComponent.IsAtMaxValue(attribute))
                return false;
        }

        return true;
    }

    protected override void Register(NetworkMembers members) => members
        .Add(collectionProgress, collectionRadius)
        .Add(handleOnCollected, HandleOnCollected)
        .Add(handleOnTriggerEnter, HandleOnTriggerEnter)
        .Add(handleOnTriggerExit, HandleOnTriggerExit)
        .Add(setProgressColor, SetProgressColor);

    protected override void Created() => collectionProgress.Changed += OnProgressChanged;

    protected override void ServerStarted()
    {
        if (CollectibleData!.GameplayEffect is { } effect)
            collectibleEffect = GameplayEffectSpec.CreateNew(effect, source: null, instigator: this, level: 1);

        collectionRadius.Value = SphereCollider.Radius = CollectibleData.Radius;
        SphereCollider.Center = new(0, CollectibleData.Radius / 2, 0);
        SphereCollider.IsEnabled = true;
        ServiceLocator.Resolve<InstancesManager<Collectible>>().Register(this);
        ServiceLocator.Resolve<IGameplayTimeService>().OnGameTick.Listen(this, serverDisposables, ServerUpdate);
    }

    /// <summary>As the sphere goes, whoever still stands in it is told to have left.</summary>
    protected override void ServerStopped()
    {
        ServiceLocator.Resolve<InstancesManager<Collectible>>().Unregister(this);
        serverDisposables.Clear();
        SphereCollider.IsEnabled = false;
        currentCollectors.Clear();
        SpawnInAnimation.Stop();
        XrayObject.CleanUp();
        collectibleEffect = null;
        CollectibleData = null;
        IsFromSpawner = false;
        AnalyticCollectibleSpawnLocation = "";
    }

    protected override void TriggerEntered(Shape other)
    {
        if (!IsServer || !other.IsMover || !other.TryGet(out PlayerEntity? player) || !player.IsAlive.Value)
            return;

        var canCollect = CanBeCollectedBy(player);
        if (canCollect)
            currentCollectors.Add(player.ServerAbilitySystemCharacter);

        if (!IsAnimating)
            handleOnTriggerEnter.Send(new(CollectibleData, player.ServerAbilitySystemCharacter, canCollect));
    }

    /// <summary>The dead leave too: nothing meets them any more.</summary>
    protected override void TriggerLeft(Shape other)
    {
        if (!IsServer || !other.IsMover || !other.TryGet(out PlayerEntity? player))
            return;

        var character = player.ServerAbilitySystemCharacter;
        if (character == GetCurrentCollector())
            collectionProgress.Value = 0;

        currentCollectors.Remove(character);
        handleOnTriggerExit.Send(character);
    }

    private void ServerUpdate(double deltaTime)
    {
        if (IsAnimating)
        {
            Position = SpawnInAnimation.Evaluate(deltaTime);
            return;
        }

        ForgetTheGone();
        if (GetCurrentCollector() is not { } collector)
            return;

        if (collectionProgress.Value <= 0)
            setProgressColor.Send(collector);

        collectionProgress.Value = MathF.Min(collectionProgress.Value + (float)deltaTime / CollectibleData!.Duration, 1);
        if (collectionProgress.Value >= 1)
            OnPlayerCollected(collector);
    }

    /// <summary>A body that dies or goes back to the pool here may never be seen to leave.</summary>
    private void ForgetTheGone()
    {
        for (var i = currentCollectors.Count - 1; i >= 0; i--)
        {
            if (currentCollectors[i] is { IsDestroyed: false, IsSpawned: true } present && present.Get<PlayerEntity>()!.IsAlive.Value)
                continue;

            currentCollectors.RemoveAt(i);
            if (i == 0)
                collectionProgress.Value = 0;
        }
    }

    private void OnPlayerCollected(AbilitySystemCharacter collector)
    {
        var data = CollectibleData!;
        var player = collector.Get<PlayerEntity>()!;
        if (data.Ability is WeaponAbilityScriptableObject weapon)
            player.CharacterInventory.OnPickupWeapon(weapon);

        handleOnCollected.Send(new(data, collector));
        if (IsFromSpawner && ServiceLocator.TryResolve<ServerAnalyticService>(out var analytics))
            analytics.CollectibleCollected(data.AssetName, AnalyticCollectibleSpawnLocation);

        if (ServiceLocator.TryResolve<QuestSessionModel>(out var quests))
            quests.UpdateCollectibleCounter(player, data.AssetName);

        if (collectibleEffect is not null)
            collector.ApplyGameplayEffectSpecToSelf(collectibleEffect);

        Network!.Objects.Despawn(Object);
    }
}

/// <summary>What somebody has picked up.</summary>
internal readonly record struct CollectedThing(CollectibleData? Data, AbilitySystemCharacter? Collector);

/// <summary>What somebody stands at now, and whether he may have it.</summary>
internal readonly record struct ReachedThing(CollectibleData? Data, AbilitySystemCharacter? Character, bool CanCollect);
