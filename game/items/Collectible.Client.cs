using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Core;

namespace Borvane.Game.Items;

/// <summary>How clients show a pick-up.</summary>
public sealed partial class Collectible
{
    private static readonly Color SelfCollectedColour = Color.Hex(0x7CF08A);
    private static readonly Color OtherCollectedColour = Color.Hex(0xFF6A5A);

    private readonly ReactiveProperty<PooledSceneObject?> pooledObject = new();
    private readonly CompositeDisposable clientDisposables = [];
    private readonly CompositeDisposable xrayDisposables = [];
    private CollectibleCollectingData? reached;

    /// <summary>The pooled template that shows it.</summary>
    public required AssetObjectReference Asset { get; init; }

    /// <summary>Raised on each client when it is collected. The handlers are removed when it is despawned.</summary>
    public event Action? OnCollected;

    protected override void ClientStarted()
    {
        if (PoolManager.HasInstance)
        {
            PoolManager.Instance.IsReady
                .CombineLatest(ServiceLocator.Resolve<MatchSessionModel>().MatchState, (isReady, state) =>
                    isReady && state is ServerMatchState.InGame or ServerMatchState.MatchFound)
                .FirstTrue()
                .Listen(this, clientDisposables, _ => Show());
        }

        if (ServiceLocator.TryResolve<PlayerManager>(out var players))
            players.TrackedEntity.Listen(this, clientDisposables, SeeAs);
    }

    protected override void ClientStopped()
    {
        clientDisposables.Clear();
        xrayDisposables.Clear();
        Hide();
        OnCollected = null;
        if (!IsServer)
            XrayObject.CleanUp();
    }

    private void Show()
    {
        pooledObject.Value = PoolManager.Instance.SpawnWithAssetGuid(Asset.AssetGUID, Object);
        pooledObject.Value?.Get<ILinkedSceneObject>()?.Register(this);
    }

    private void Hide()
    {
        pooledObject.Value?.OnRelease();
        pooledObject.Value = null;
    }

    /// <summary>Shows or hides it for the given player: a pick-up in a house is visible only from inside.</summary>
    private void SeeAs(PlayerEntity? player)
    {
        if (player?.XrayObject is not { } viewer)
            return;

        xrayDisposables.Clear();
        XrayObject.Initialize(viewer.InteriorTriggerIds, xrayDisposables);
        XrayObject.XrayEffectEnabled
            .CombineLatest(pooledObject, (isSeen, visual) => (isSeen, visual))
            .Listen(this, xrayDisposables, now =>
                SceneObjectUtility.SetLayerRecursively(now.isSeen ? Layer.Collectible : Layer.NoXray, now.visual?.Object));
    }

    private void OnProgressChanged(float old, float progress, bool asServer)
    {
        if (!asServer)
            ProgressView.SetProgress(collectionRadius.Value, progress, enable: progress > 0);
    }

    private void SetProgressColor(AbilitySystemCharacter? collector) =>
        ProgressView.SetProgressColor(TeamUtility.IsFriendly(collector) ? SelfCollectedColour : OtherCollectedColour);

    private void HandleOnTriggerEnter(ReachedThing thing)
    {
        if (thing is { Character.IsOwner: true, Data: { IsAbilityCollectible: true } data } && ServiceLocator.TryResolve<PlayerManager>(out var players))
            players.OnCollectingCollectible.Value = reached = new(data, thing.CanCollect);
    }

    private void HandleOnTriggerExit(AbilitySystemCharacter? character)
    {
        if (character is { IsOwner: true } && ServiceLocator.TryResolve<PlayerManager>(out var players))
            Leave(players);
    }

    /// <summary>Clears the pick-up that the player can collect, unless the player has reached another one since.</summary>
    private void Leave(PlayerManager players)
    {
        if (players.OnCollectingCollectible.Value == reached)
            players.OnCollectingCollectible.Value = null;

        reached = null;
    }

    private void HandleOnCollected(CollectedThing collected)
    {
        if (collected is not { Collector: { } collector, Data: { } data })
            return;

        if (collector.IsOwner && ServiceLocator.TryResolve<PlayerManager>(out var players))
        {
            Leave(players);
            players.OnCollectedCollectible.SetValueAndForceNotify(data);
        }

        Hide();
        SpawnEffect(data.OnCollectedVfx, null)?.Position = Position;
        SpawnEffect(data.OnTargetCollectedVfx, collector.Object);
        OnCollected?.Invoke();
    }

    private static PooledSceneObject? SpawnEffect(AssetObjectReference? effect, SceneObject? parent) =>
        effect is not null && PoolManager.HasInstance ? PoolManager.Instance.SpawnWithAssetGuid(effect.AssetGUID, parent) : null;
}
