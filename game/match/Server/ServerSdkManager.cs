namespace Borvane.Game.Match;

/// <summary>The match server's side of the service that hosts it.</summary>
public sealed class ServerSdkManager
{
    public ServerSdkManager() => World.Current.Log.Info("GameLift Server is healthy");

    public bool SessionActivated { get; private set; }

    /// <summary>Begins a match, and hands it to whoever keeps its record.</summary>
    public void Init(int port, string logFilePath, Action<GameSession> registerMatchSession, Action<PlayerSession> registerPlayerSession)
    {
        SessionActivated = true;
        registerMatchSession(new GameSession { Name = $"{Guid.NewGuid()}" });
    }

    public void TerminateSession() => SessionActivated = false;
}
