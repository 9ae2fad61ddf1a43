namespace Borvane.Game.Match;

/// <summary>Gives every client that comes in its place in the lobby.</summary>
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
