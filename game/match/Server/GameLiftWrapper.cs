namespace Borvane.Game.Match;

/// <summary>Receives matches and their seats from the hosting service, and passes them on to the world's thread.</summary>
/// <param name="dismissed">Called when the service wants the program to end.</param>
public sealed class GameLiftWrapper(IGameLiftServer sdk, Action dismissed)
{
    private const double PLAYER_SESSION_ACCEPTANCE_INTERVAL_SECONDS = 3;

    private readonly World world = World.Current;
    private readonly SerialDisposable playerSessionChecker = new();
    private GameSession? present;
    private bool isInitialized;
    private bool isAccepting;

    /// <returns>Whether the service will send matches.</returns>
    public bool InitializeGameLift(
        Action<GameSession> sessionActivationCallback,
        Action<PlayerSession> playerSessionResultCallback,
        Func<bool> healthCheckCallback,
        int port,
        string logFilePath)
    {
        if (isInitialized)
            return true;

        var begun = sdk.InitSDK();
        if (!begun.Success)
        {
            world.Log.Error($"InitSDK failure : {begun.Error}");
            return false;
        }

        isInitialized = true;
        var ready = sdk.ProcessReady(new ProcessParameters(
            session => world.Post(() => StartGameSession(session, sessionActivationCallback, playerSessionResultCallback)),
            () => world.Post(Leave),
            healthCheckCallback,
            port,
            [logFilePath]));
        world.Log.Info(ready.Success ? $"ProcessReady success, port {port}" : $"ProcessReady failure : {ready.Error}");
        return ready.Success;
    }

    public void TerminateSession()
    {
        if (!isInitialized)
            return;

        world.Log.Info("Notifying gamelift of process termination/shutdown");
        var ended = sdk.ProcessEnding();
        world.Log.Info(ended.Success ? "ProcessEnding success" : $"ProcessEnding failure : {ended.Error}");
        present = null;
        playerSessionChecker.Disposable = null;
    }

    /// <summary>Shuts the service's library down. The next match initializes it again.</summary>
    public void Cleanup()
    {
        if (!isInitialized)
            return;

        world.Log.Info("Destroying GameLift API");
        sdk.Destroy();
        isInitialized = false;
    }

    private void Leave()
    {
        TerminateSession();
        Cleanup();
        dismissed();
    }

    private void StartGameSession(GameSession session, Action<GameSession> activate, Action<PlayerSession> seat)
    {
        var activated = sdk.ActivateGameSession();
        if (activated.Success)
        {
            world.Log.Info("GameLift GameSession Activated");
            present = session;
            playerSessionChecker.Disposable = world.Every(PLAYER_SESSION_ACCEPTANCE_INTERVAL_SECONDS)
                .Finally(() => world.Log.Info("Player session acceptance disposed"))
                .Subscribe(this, pass => _ = AcceptPlayers(session, seat));
        }
        else
        {
            world.Log.Error($"Activation failure : {activated.Error}");
        }

        activate(session);
    }

    /// <summary>A seat that can't be accepted stays reserved, and the next pass tries again.</summary>
    private async Task AcceptPlayers(GameSession session, Action<PlayerSession> seat)
    {
        if (isAccepting)
            return;

        isAccepting = true;
        try
        {
            var reserved = await sdk.DescribePlayerSessions(session.GameSessionId, PlayerSessionStatus.RESERVED);
            world.Log.Info($"[GameLift] Describe Success: {reserved.Success} Count {reserved.PlayerSessions.Count}");
            foreach (var player in reserved.PlayerSessions)
            {
                var accepted = await sdk.AcceptPlayerSession(player.PlayerSessionId ?? "");

                // While this waited, the match may have ended and another one may have begun.
                if (present != session)
                    return;

                if (!accepted.Success)
                {
                    world.Log.Error($"[GameLift] Failed to accept player session {player.PlayerSessionId}");
                    continue;
                }

                world.Log.Info($"[GameLift] Accepted player session {player.PlayerSessionId}");
                seat(player);
            }
        }
        catch (Exception error)
        {
            world.Log.Exception(error, this);
        }
        finally
        {
            isAccepting = false;
        }
    }
}
