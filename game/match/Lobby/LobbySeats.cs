namespace Borvane.Game.Match;

/// <summary>Spawns the lobby entry of every client that connects.</summary>
public sealed class LobbySeats : Component
{
    protected override void Created() => NetworkManager.Instance!.Server.ClientStarted += Seat;

    protected override void Destroyed() => NetworkManager.Instance?.Server.ClientStarted -= Seat;

    private static void Seat(Connection client)
    {
        var objects = NetworkManager.Instance!.Objects;
        objects.Spawn(objects.Make(MatchMakingPlayerEntity.Template), client);
    }
}
