using Borvane.Game.Match;

namespace Borvane.Game.Core;

/// <summary>
/// Accepts players while the match has not started, and binds each connection to its player's session, which no other connection
/// can use from then on.
/// </summary>
public sealed class PasswordAuthenticator(bool allowHostAuthentication = true) : HostAuthenticator(allowHostAuthentication)
{
    private readonly List<Connection> waiting = [];

    /// <summary>Refusals that were logged already: clients that wait for the next match try again and again.</summary>
    private readonly HashSet<string> refused = [];

    /// <summary>On a client: whether the server refused it, in most cases because a match is being played.</summary>
    public bool IsServerPlaying { get; private set; }

    public override void InitializeOnce(NetworkManager networkManager)
    {
        base.InitializeOnce(networkManager);
        networkManager.Client.ConnectionStateChanged += OnClientConnectionState;
        networkManager.Server.Register<PasswordBroadcast>(OnPasswordBroadcast, fromStrangers: true);
        networkManager.Client.Register<ResponseBroadcast>(OnResponseBroadcast);
        ServiceLocator.Resolve<MatchMakingModel>().PlayerSessions.Counts.Listen(this, _ => AnswerWhoIsExpected());
    }

    protected override void OnHostAuthenticationResult(Connection conn, bool authenticated) => Answer(conn, authenticated);

    private void OnClientConnectionState(LocalConnectionState state)
    {
        if (state == LocalConnectionState.Starting)
            IsServerPlaying = false;

        if (state != LocalConnectionState.Started || AuthenticateAsHost())
            return;

        var sessionId = ServiceLocator.TryResolve<PlayerLoadOutSelectionModel>(out var selection) ? selection.SessionId.Value : "";
        Network.Client.Send(new PasswordBroadcast(sessionId));
    }

    private void OnResponseBroadcast(ResponseBroadcast message)
    {
        IsServerPlaying = !message.Passed;
        Network.Log.Info(message.Passed ? "Authentication complete." : "Authenitcation failed.");
    }

    private void OnPasswordBroadcast(Connection conn, PasswordBroadcast message)
    {
        // The game's client authenticates only once. Others are disconnected without a log entry, so that they can't fill the
        // log.
        if (conn.IsAuthenticated || waiting.Contains(conn))
        {
            Network.Server.Disconnect(conn, atOnce: true);
            return;
        }

        // A client that joined while the match shuts down would be disconnected with it.
        var connectionAllowed = ServiceLocator.TryResolve<MatchSessionModel>(out var session)
            && session.ConnectionAllowed.Value
            && session.MatchState.Value != ServerMatchState.Ended;
        if (connectionAllowed || IsFirstRefusal(conn, "connectionAllowed"))
            Network.Log.Info($"connectionAllowed:{connectionAllowed}");

        var isEmbedded = ProfileLoader.IsEmbedded(ServiceLocator.Resolve<global::Mixed.Profile>());
        if (!connectionAllowed)
            Refuse(conn, "a match is running");
        else if (isEmbedded && ServiceLocator.Resolve<MatchMakingModel>().IsFull)
            Refuse(conn, "all seats are taken");
        else if (!string.IsNullOrEmpty(message.Password) && !Network.Server.Identify(conn, message.Password))
            Refuse(conn, "its session id belongs to a player who is already connected");
        else if (isEmbedded)
            Answer(conn, true);
        else if (conn.Name is null)
            Refuse(conn, "it sent no session id, so the server can't tell which seat it takes");
        else
            Await(conn);
    }

    /// <summary>
    /// Refuses a connection. The session id that it sent is not logged: it is a player's password, or arbitrary text from an
    /// attacker.
    /// </summary>
    private void Refuse(Connection conn, string why)
    {
        if (IsFirstRefusal(conn, why))
            Network.Log.Warning($"{conn} was refused: {why}.", conn);

        Answer(conn, false);
    }

    private bool IsFirstRefusal(Connection conn, string why) => refused.Add($"{conn.Address.Split(':')[0]} {why}");

    private void Await(Connection conn)
    {
        waiting.Add(conn);
        AnswerWhoIsExpected();
        if (!conn.IsAuthenticated)
            Network.Log.Info($"{conn} has no seat yet. It will be refused unless the hosting service reserves one within half a minute.", conn);
    }

    /// <summary>
    /// With a backend, accepts the waiting players whose sessions have arrived, which may take some seconds. The server closes
    /// the connections of players who have to wait for too long.
    /// </summary>
    private void AnswerWhoIsExpected()
    {
        var sessions = ServiceLocator.Resolve<MatchMakingModel>().PlayerSessions;
        waiting.RemoveAll(conn => !conn.IsActive);
        foreach (var conn in waiting.Where(conn => sessions.Any(session => session.LoadOut?.SessionId == conn.Name)).ToArray())
        {
            waiting.Remove(conn);
            Answer(conn, true);
        }
    }

    private void Answer(Connection conn, bool authenticated)
    {
        Network.Server.Send(conn, new ResponseBroadcast(authenticated));
        Decide(conn, authenticated);
    }
}
