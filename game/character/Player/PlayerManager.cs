using Borvane.Game.Core;
using Borvane.Game.Items;
using WQZ.Audio;

namespace Borvane.Game.Character;

/// <summary>A pick-up that the local character has reached.</summary>
public sealed record CollectibleCollectingData(CollectibleData CollectibleData, bool CanBeCollected);

/// <summary>Holds the local player's character, its spectator, and the character that the local view follows.</summary>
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

    /// <summary>
    /// The killer of the local player's character. It is kept until the player's next life, even if the character is removed.
    /// </summary>
    public IReadOnlyReactiveProperty<KillerEntityData?> KillerData => killerData;

    /// <summary>The character that the local player plays or watches at the moment, if any.</summary>
    public PlayerEntity? PlayedOrWatched => PlayerEntity.Value ?? SpectatorEntity.Value?.TrackedPlayerEntity.Value;

    /// <summary>Stops following a character that is about to be reused from the pool for another player.</summary>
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

    /// <summary>The player hears sounds from the position of the followed character.</summary>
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

    /// <summary>Follows a character. One that has left is kept until there is another.</summary>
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
