namespace Borvane.Client.Match.Entrance;

/// <summary>The match server that a game without a backend plays on. It ends with the game.</summary>
public interface IOwnMatchServer : IDisposable
{
    int Port { get; }

    string LogFile { get; }

    /// <summary>Completes when players can connect; fails with the reason when the server can't start.</summary>
    Task Listening { get; }

    /// <summary>Completes when the server has ended, for whatever reason.</summary>
    Task Ended { get; }
}
