using Borvane.Game.Character;

namespace Borvane.Game.Core;

/// <summary>
/// Whether a character is shown as friendly: only the player's own and the one that the player spectates. Teams don't matter.
/// </summary>
public static class TeamUtility
{
    public static bool IsFriendly(NetworkComponent? networkBehaviour) =>
        networkBehaviour is { IsOwner: true } || (networkBehaviour?.Get<PlayerEntity>() is { } character && IsWatched(character));

    public static bool IsFriendly(PlayerEntity? playerEntity) => playerEntity is not null && (playerEntity.IsOwner || IsWatched(playerEntity));

    private static bool IsWatched(PlayerEntity character) =>
        ServiceLocator.TryResolve<PlayerManager>(out var players) && players.SpectatorEntity.Value?.TrackedPlayerEntity.Value == character;
}
