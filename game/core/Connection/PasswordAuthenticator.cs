using Borvane.Game.Match;

namespace Borvane.Game.Core;

/// <summary>
/// Lets players in while the match takes any, and binds each connection to the player's id: another player can't name it
/// any more.
/// </summary>
public sealed class PasswordAuthenticator(bool allowHostAuthentication = true) : HostAuthenticator(allowHostAuthentication)
{
    public override void InitializeOnce(NetworkManager networkManager)
    {
        base.InitializeOnce(networkManager);
        networkManager.Client.ConnectionStateChanged += OnClientConnectionState;
        networkManager.Server.Register<PasswordBroadcast>(OnPasswordBroadcast, fromStrangers: true);
        networkManager.Client.Register<ResponseBroadcast>(OnResponseBroadcast);
    }

    protected override void OnHostAuthenticationResult(Connection conn, bool authenticated) => Answer(conn, authenticated);

    private void OnClientConnectionState(LocalConnectionState state)
    {
        if (state != LocalConnectionState.Started || AuthenticateAsHost())
            return;

        var playerId = ServiceLocator.TryResolve<MatchSessionModel>(out var session) ? session!.PlayerId.Value : "";
        Network.Client.Send(new PasswordBroadcast(playerId));
    }

    private void OnResponseBroadcast(ResponseBroadcast message) =>
        Network.Log.Info(message.Passed ? "Authentication complete." : "Authenitcation failed.");

    private void OnPasswordBroadcast(Connection conn, PasswordBroadcast message)
    {
        var connectionAllowed = ServiceLocator.TryResolve<MatchSessionModel>(out var session) && session!.ConnectionAllowed.Value;
        Network.Log.Info($"connectionAllowed:{connectionAllowed}");
        if (!connectionAllowed || !IsFree(conn, message.Password))
        {
            Network.Server.Disconnect(conn, atOnce: true);
            return;
        }

        if (ProfileLoader.IsEmbedded(ServiceLocator.Resolve<global::Mixed.Profile>()))
            Answer(conn, true);
        else
            AnswerWhenExpected(conn, message.Password);
    }

    private bool IsFree(Connection conn, string? playerId)
    {
        if (string.IsNullOrEmpty(playerId) || Network.Server.Identify(conn, playerId))
            return true;

        Network.Log.Warning($"{conn} says that it is player '{playerId}', who plays here already.", conn);
        return false;
    }

    /// <summary>With a backend only its players come in. A session may follow its player by a few seconds; then the server's patience ends.</summary>
    private void AnswerWhenExpected(Connection conn, string? playerId)
    {
        var sessions = ServiceLocator.Resolve<MatchMakingModel>().PlayerSessions;
        Subscriptions.Add(sessions.Counts
            .Where(_ => sessions.Any(session => session.PlayerId == playerId))
            .Take(1)
            .Subscribe(_ => Answer(conn, true)));
    }

    private void Answer(Connection conn, bool authenticated)
    {
        Network.Server.Send(conn, new ResponseBroadcast(authenticated));
        Decide(conn, authenticated);
    }
}
