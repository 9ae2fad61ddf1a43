using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>Keeps the list of clients in the match on the server, and shows the countdown to its start on every client.</summary>
public sealed class MatchSessionBehaviour : NetworkComponent
{
    private const float SendEvery = 0.1f;

    // Signed: the count begins at -1.
    private readonly SyncValue<sbyte> matchStartCountdownSeconds = new(interval: SendEvery);
    private readonly CompositeDisposable serverDisposables = [];
    private MatchSessionModel matchSessionModel = null!;

    protected override void Register(NetworkMembers members) => members.Add(matchStartCountdownSeconds);

    protected override void Created()
    {
        matchSessionModel = ServiceLocator.Resolve<MatchSessionModel>();
        matchStartCountdownSeconds.Changed += OnMatchStartCountdownChanged;
    }

    protected override void ServerStarted()
    {
        Network!.Scenes.PresenceChanged += OnOnClientPresenceChangeEnd;
        matchSessionModel.MatchStartCountdown.Listen(this, serverDisposables, seconds => matchStartCountdownSeconds.Value = (sbyte)seconds);
    }

    protected override void ServerStopped()
    {
        Network!.Scenes.PresenceChanged -= OnOnClientPresenceChangeEnd;
        serverDisposables.Clear();
    }

    /// <summary>A client is listed once for each networked scene that it is in.</summary>
    private static void OnOnClientPresenceChangeEnd(string scene, Connection connection, bool added)
    {
        var connections = ServiceLocator.Resolve<MatchSessionModel>().ConnectionsInMatch;
        World.Current.Log.Info($"Connection {connection.ClientId} {(added ? "Joined" : "Removed")}");
        if (added)
            connections.Add(connection);
        else
            connections.Remove(connection);
    }

    private void OnMatchStartCountdownChanged(sbyte old, sbyte seconds, bool asServer)
    {
        if (!asServer)
            matchSessionModel.MatchStartCountdown.Value = seconds;
    }
}
