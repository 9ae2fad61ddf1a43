using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>Keeps some bots in the training scene, and respawns them and the players when they die.</summary>
public sealed class TrainingPartners : Component
{
    private const int Bots = 3;

    /// <summary>Seconds from a death to the respawn.</summary>
    private const float Rest = 2;

    private MatchSessionModel session = null!;

    protected override void Started()
    {
        session = ServiceLocator.Resolve<MatchSessionModel>();
        session.MatchState.Where(state => state == ServerMatchState.InGame).Take(1).Listen(this, _ =>
        {
            for (var i = 0; i < Bots; i++)
                OrderBot();
        });
        session.PlayersInMatch.Removed.Listen(this, removed =>
        {
            var player = removed.Value;
            if (!player.IsHumanPlayer)
                World.After(Rest).Listen(this, _ => OrderBot());
            else if (player.Owner is { IsActive: true } owner)
                World.After(Rest).Listen(this, _ => BringBack(owner));
        });
    }

    private static void OrderBot() => ((GymPlayerSpawner)ServiceLocator.Resolve<BorvanePlayerSpawner>()).CmdSpawnBot("");

    private void BringBack(Connection owner)
    {
        if (ServiceLocator.Resolve<MatchMakingModel>().ConnectedPlayers.FirstOrDefault(player => player.Owner == owner) is not { } seat)
            return;

        foreach (var spectator in session.SpectatorsInMatch.Where(spectator => spectator.Owner == owner).ToArray())
            NetworkManager.Instance!.Objects.Despawn(spectator.Object);

        ServiceLocator.Resolve<BorvanePlayerSpawner>().SpawnPlayer(seat.MatchMakingInitializationData!, owner, seat.PlayerId.Value!);
    }
}
