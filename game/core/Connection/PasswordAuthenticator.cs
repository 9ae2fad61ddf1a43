using Borvane.Game.Match;

namespace Borvane.Game.Core;

/// <summary>
/// Lets players in while the match takes any, and binds each connection to the player's session: nobody else can name
/// it any more.
/// </summary>
public sealed class PasswordAuthenticator(bool allowHostAuthentication = true) : HostAuthenticator(allowHostAuthentication)
{
    private readonly List<Connection> waiting = [];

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
        if (state != LocalConnectionState.Started || AuthenticateAsHost())
            return;

        var sessionId = ServiceLocator.TryResolve<PlayerLoadOutSelectionModel>(out var selection) ? selection.SessionId.Value : "";
        Network.Client.Send(new PasswordBroadcast(sessionId));
    }

    private void OnResponseBroadcast(ResponseBroadcast message) =>
        Network.Log.Info(message.Passed ? "Authentication complete." : "Authenitcation failed.");

    private void OnPasswordBroadcast(Connection conn, PasswordBroadcast message)
    {
        // Nobody who is in knocks again, unless to fill the log.
        if (conn.IsAuthenticated)
        {
            Network.Server.Disconnect(conn, atOnce: true);
            return;
        }

        var connectionAllowed = ServiceLocator.TryResolve<MatchSessionModel>(out var session) && session.ConnectionAllowed.Value;
        Network.Log.Info($"connectionAllowed:{connectionAllowed}");
        if (!connectionAllowed || !IsFree(conn, message.Password))
        {
            Network.Server.Disconnect(conn, atOnce: true);
            return;
        }

        if (ProfileLoader.IsEmbedded(ServiceLocator.Resolve<global::Mixed.Profile>()))
        {
            Answer(conn, true);
            return;
        }

        if (conn.Name is not null && !waiting.Contains(conn))
            waiting.Add(conn);

        AnswerWhoIsExpected();
    }

    private bool IsFree(Connection conn, string? sessionId)
    {
        if (string.IsNullOrEmpty(sessionId) || Network.Server.Identify(conn, sessionId))
            return true;

        // It is the player's password, and a stranger's own words: not for the log.
        Network.Log.Warning($"{conn} says that it is somebody who plays here already.", conn);
        return false;
    }

    /// <summary>With a backend only its players come in. A session may follow its player by a few seconds; then the server's patience ends.</summary>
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
