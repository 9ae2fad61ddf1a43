using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Game.Match;

namespace Borvane.Game.Items;

/// <summary>
/// A pick-up on the ground. A character that stands at it for long enough gets it; of several characters, the one that came
/// first. The server decides all of this.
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

    // A pick-up only ticks while it flies or is being collected, as there are many on the map.
    private readonly SerialDisposable ticking = new();
    private GameplayEffectSpec? collectibleEffect;

    public required XrayObject XrayObject { get; init; }

    public required CircularProgressView ProgressView { get; init; }

    /// <summary>Characters in this sphere can collect it.</summary>
    public required SphereShape SphereCollider { get; init; }

    public required CollectibleAnimationData SpawnInAnimation { get; init; }

    /// <summary>Its kind. Set before the spawn, on the server only.</summary>
    public CollectibleData? CollectibleData { get; set; }

    /// <summary>Whether it was spawned with the map, not dropped by a character.</summary>
    public bool IsFromSpawner { get; set; }

    public string AnalyticCollectibleSpawnLocation { get; set; } = "";

    public bool IsAnimating => SpawnInAnimation.IsAnimated;

    public AbilitySystemCharacter? GetCurrentCollector() => currentCollectors.Count > 0 ? currentCollectors[0] : null;

    /// <summary>Makes it fly from its position to the target. To be called before the spawn.</summary>
    public void SetTargetPosition(Vector3 target)
    {
        if (!Position.IsNear(target))
            SpawnInAnimation.Initialize(Position, target);
    }

    /// <summary>Whether a character can use it now.</summary>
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
        if (IsAnimating)
            BeginTicking();
    }

    /// <summary>Disabling the sphere raises the event for leaving it for all characters that are still inside.</summary>
    protected override void ServerStopped()
    {
        ServiceLocator.Resolve<InstancesManager<Collectible>>().Unregister(this);
        ticking.Disposable = null;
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
        {
            currentCollectors.Add(player.ServerAbilitySystemCharacter);
            BeginTicking();
        }

        if (!IsAnimating)
            handleOnTriggerEnter.Send(new(CollectibleData, player.ServerAbilitySystemCharacter, canCollect));
    }

    /// <summary>Dead characters leave too, because they no longer touch anything.</summary>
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

    private void BeginTicking() =>
        ticking.Disposable ??= ServiceLocator.Resolve<IGameplayTimeService>().OnGameTick.Subscribe(this, ServerUpdate);

    private void ServerUpdate(double deltaTime)
    {
        if (IsAnimating)
        {
            Position = SpawnInAnimation.Evaluate(deltaTime);
            return;
        }

        ForgetTheGone();
        if (GetCurrentCollector() is not { } collector)
        {
            ticking.Disposable = null;
            return;
        }

        if (collectionProgress.Value <= 0)
            setProgressColor.Send(collector);

        collectionProgress.Value = MathF.Min(collectionProgress.Value + (float)deltaTime / CollectibleData!.Duration, 1);
        if (collectionProgress.Value >= 1)
            OnPlayerCollected(collector);
    }

    /// <summary>Removes characters that died or returned to the pool, because there may be no event for their leaving.</summary>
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

        var collected = new CollectedThing(data, collector);
        handleOnCollected.Send(collected);

        // A host despawns the pick-up before its own client gets the call.
        if (IsHost)
            HandleOnCollected(collected);

        if (IsFromSpawner && ServiceLocator.TryResolve<ServerAnalyticService>(out var analytics))
            analytics.CollectibleCollected(data.AssetName, AnalyticCollectibleSpawnLocation);

        if (ServiceLocator.TryResolve<QuestSessionModel>(out var quests))
            quests.UpdateCollectibleCounter(player, data.AssetName);

        if (collectibleEffect is not null)
            collector.ApplyGameplayEffectSpecToSelf(collectibleEffect);

        Network!.Objects.Despawn(Object);
    }
}

/// <summary>A pick-up that was collected, and the character that collected it.</summary>
internal readonly record struct CollectedThing(CollectibleData? Data, AbilitySystemCharacter? Collector);

/// <summary>A pick-up that a character has reached, and whether the character can collect it.</summary>
internal readonly record struct ReachedThing(CollectibleData? Data, AbilitySystemCharacter? Character, bool CanCollect);
