using Borvane.Game.Core;
using Borvane.Game.Items;
using WQZ.Audio;

namespace Borvane.Game.Character;

/// <summary>Something to pick up that the local character stands at.</summary>
public sealed record CollectibleCollectingData(CollectibleData CollectibleData, bool CanBeCollected);

/// <summary>Knows the local player's character, its spectator, and whom the local view follows.</summary>
[StepOrder(ScriptExecutionOrderConstants.PLAYER_MANAGER)]
public sealed class PlayerManager : Component
{
    private readonly ReactiveProperty<PlayerEntity?> trackedEntity = new();
    private readonly ReactiveProperty<KillerEntityData?> killerData = new();
    private AudioPositionModel? ears;

    public ReactiveProperty<PlayerEntity?> PlayerEntity { get; } = new();

    public ReactiveProperty<SpectatorEntity?> SpectatorEntity { get; } = new();

    public ReactiveProperty<CollectibleCollectingData?> OnCollectingCollectible { get; } = new();

    public ReactiveProperty<CollectibleData?> OnCollectedCollectible { get; } = new();

    public IReadOnlyReactiveProperty<PlayerEntity?> TrackedEntity => trackedEntity;

    /// <summary>Who brought the local player's character down. It is known until his next life, though the body has gone.</summary>
    public IReadOnlyReactiveProperty<KillerEntityData?> KillerData => killerData;

    /// <summary>Whom the local player plays or watches at the moment, if he does.</summary>
    public PlayerEntity? PlayedOrWatched => PlayerEntity.Value ?? SpectatorEntity.Value?.TrackedPlayerEntity.Value;

    /// <summary>Stops following a character whose pooled body is about to become another player's.</summary>
    public void Lose(PlayerEntity player)
    {
        if (trackedEntity.Value == player)
        {
            player.Object.Tag = Tag.UNTAGGED;
            trackedEntity.Value = null;
        }
    }

    protected override void Created()
    {
        ServiceLocator.Register(this);
        ServiceLocator.TryResolve(out ears);
        PlayerEntity.Listen(this, Track);
        PlayerEntity.Select(player => player?.KillerData ?? Observable.Never<KillerEntityData?>()).Switch().Listen(this, killer => killerData.Value = killer);
        SpectatorEntity.Select(spectator => spectator?.TrackedPlayerEntity ?? Observable.Never<PlayerEntity?>()).Switch().Listen(this, Track);
    }

    /// <summary>The player hears from where the followed character is.</summary>
    protected override void LateUpdate()
    {
        if (ears is not null && trackedEntity.Value is Component { IsDestroyed: false } tracked)
            ears.Position.Value = tracked.Position;
    }

    protected override void Destroyed()
    {
        ServiceLocator.Unregister(this);
        OnCollectingCollectible.Dispose();
        OnCollectedCollectible.Dispose();
    }

    /// <summary>Whoever has left stays in view until there is another.</summary>
    private void Track(PlayerEntity? player)
    {
        if (player is null)
            return;

        if (trackedEntity.Value is Component { IsDestroyed: false } previous)
            previous.Object.Tag = Tag.UNTAGGED;

        player.Object.Tag = Tag.PLAYER;
        trackedEntity.Value = player;
    }
}
