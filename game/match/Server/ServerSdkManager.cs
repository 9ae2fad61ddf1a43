using System.Reactive.Subjects;
using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>Gets the matches of a match server from the hosting service. Without one the server starts them itself.</summary>
public sealed class ServerSdkManager
{
    private static readonly TimeSpan HARD_TERMINATION_TIMER = TimeSpan.FromMinutes(15);

    private readonly SerialDisposable hardTermination = new();
    private GameLiftWrapper? hosting;
    private bool isDismissed;
    private Action<GameSession>? registerMatchSession;
    private Action<PlayerSession>? registerPlayerSession;

    public ServerSdkManager()
    {
        if (HealthCheck())
            World.Current.Log.Info("GameLift Server is healthy");
    }

    /// <summary>
    /// Raised when a match took so long that it was reported to the hosting service as ended. The service sends no other match
    /// until <see cref="Init"/> is called again.
    /// </summary>
    public Subject<Unit> HostingEnded { get; } = new();

    public bool SessionActivated { get; private set; }

    public static bool HealthCheck() => true;

    /// <summary>Starts a match, or asks the hosting service for one. The callbacks receive the match and its seats.</summary>
    public void Init(int port, string logFilePath, Action<GameSession> registerMatchSession, Action<PlayerSession> registerPlayerSession)
    {
        this.registerMatchSession = registerMatchSession;
        this.registerPlayerSession = registerPlayerSession;
        var isEmbedded = ProfileLoader.IsEmbedded(ServiceLocator.Resolve<global::Mixed.Profile>());
        if (!ServiceLocator.TryResolve<IGameLiftServer>(out var sdk) || isEmbedded)
        {
            if (!isEmbedded)
                World.Current.Log.Error("Nobody can play here: the profile names a backend, so players need seats from a hosting service. See README.md.");

            ActivateSession(new GameSession { Name = $"{Guid.NewGuid()}" });
            return;
        }

        if (isDismissed)
        {
            World.Current.Quit();
            return;
        }

        // Without the hosting service no players would ever be sent here: exit, so that the process is restarted.
        hosting ??= new(sdk, Leave);
        if (!hosting.InitializeGameLift(ActivateSession, RegisterPlayerSessionData, HealthCheck, port, logFilePath))
            World.Current.Quit(exitCode: 1);
    }

    public void ActivateSession(GameSession gameSession)
    {
        var world = World.Current;
        world.Log.Info("SDK: Session activated");
        SessionActivated = true;
        registerMatchSession?.Invoke(gameSession);
        hardTermination.Disposable = world.After(HARD_TERMINATION_TIMER.TotalSeconds).Subscribe(this, _ =>
        {
            world.Log.Info($"SDK: Hard terminating session ({HARD_TERMINATION_TIMER} elapsed)");
            TerminateSession();
            if (hosting is not null)
                HostingEnded.OnNext(Unit.Default);
        });
    }

    public void RegisterPlayerSessionData(PlayerSession playerSession) => registerPlayerSession?.Invoke(playerSession);

    public void TerminateSession()
    {
        World.Current.Log.Info("SDK: Session terminated");
        SessionActivated = false;
        hosting?.TerminateSession();
        hosting?.Cleanup();
        hardTermination.Disposable = null;
    }

    /// <summary>Ends the program, but only after the current match.</summary>
    private void Leave()
    {
        isDismissed = true;
        if (!SessionActivated)
            World.Current.Quit();
    }
}
