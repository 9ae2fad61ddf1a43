using Borvane.Game.Core;
using Borvane.Game.Items;

namespace Borvane.Game.Character;

/// <summary>Something to pick up that the local character stands at.</summary>
public sealed record CollectibleCollectingData(CollectibleData CollectibleData, bool CanBeCollected);

/// <summary>Knows the local player's character, its spectator, and whom the local view follows.</summary>
[StepOrder(ScriptExecutionOrderConstants.PLAYER_MANAGER)]
public sealed class PlayerManager : Component
{
    private readonly ReactiveProperty<PlayerEntity?> trackedEntity = new();
    private readonly CompositeDisposable followed = [];

    public ReactiveProperty<PlayerEntity?> PlayerEntity { get; } = new();

    public ReactiveProperty<SpectatorEntity?> SpectatorEntity { get; } = new();

    public ReactiveProperty<CollectibleCollectingData?> OnCollectingCollectible { get; } = new();

    public ReactiveProperty<CollectibleData?> OnCollectedCollectible { get; } = new();

    public IReadOnlyReactiveProperty<PlayerEntity?> TrackedEntity => trackedEntity;

    /// <summary>Whom the local player plays or watches at the moment, if he does.</summary>
    public PlayerEntity? PlayedOrWatched => PlayerEntity.Value ?? SpectatorEntity.Value?.TrackedPlayer.Value;

    protected override void Created()
    {
        ServiceLocator.Register(this);
        PlayerEntity.Listen(this, Track);
        SpectatorEntity.Listen(this, spectator =>
        {
            if (spectator is not null)
                spectator.TrackedPlayer.Listen(this, followed, Track);
        });
    }

    protected override void Destroyed()
    {
        if (ServiceLocator.TryResolve<PlayerManager>(out var registered) && registered == this)
            ServiceLocator.Unregister<PlayerManager>();

        followed.Dispose();
        OnCollectingCollectible.Dispose();
        OnCollectedCollectible.Dispose();
    }

    /// <summary>Only somebody is followed: whoever has left stays in view until there is another.</summary>
    private void Track(PlayerEntity? player)
    {
        if (player is null)
            return;

        if (trackedEntity.Value is Component { IsAlive: true } previous)
            previous.Object.Tag = Tag.UNTAGGED;

        player.Object.Tag = Tag.PLAYER;
        trackedEntity.Value = player;
    }
}

/// <summary>Teams of characters. Humans are teams of one, bots are none.</summary>
public static class PlayerEntityExtensions
{
    public static bool IsFriendly(this PlayerEntity character, PlayerEntity target) => character.TeamId.Value == target.TeamId.Value;

    public static bool IsBot(this PlayerEntity character) => character.TeamId.Value == Constants.TEAM_ID_BOT;

    public static bool IsNpc(this PlayerEntity character) => character.TeamId.Value == Constants.TEAM_ID_NPC;
}
