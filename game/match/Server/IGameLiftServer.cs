namespace Borvane.Game.Match;

/// <summary>
/// The part of the hosting service's library that the game needs. A program that runs on that service registers an
/// implementation. Calls during a match are asynchronous, so that no tick waits for them.
/// </summary>
public interface IGameLiftServer
{
    GenericOutcome InitSDK();

    /// <summary>Tells the service that this server is ready for matches.</summary>
    GenericOutcome ProcessReady(ProcessParameters parameters);

    GenericOutcome ActivateGameSession();

    Task<DescribePlayerSessionsOutcome> DescribePlayerSessions(string gameSessionId, PlayerSessionStatus status);

    Task<GenericOutcome> AcceptPlayerSession(string playerSessionId);

    GenericOutcome ProcessEnding();

    void Destroy();
}

/// <summary>How a call to the hosting service went.</summary>
/// <param name="Error">Why it failed; null on success.</param>
public record GenericOutcome(string? Error = null)
{
    public bool Success => Error is null;
}

public sealed record DescribePlayerSessionsOutcome(IReadOnlyList<PlayerSession> PlayerSessions, string? Error = null) : GenericOutcome(Error);

/// <summary>What a server tells the service about itself. The callbacks may be called on any thread.</summary>
public sealed record ProcessParameters(
    Action<GameSession> OnStartGameSession,
    Action OnProcessTerminate,
    Func<bool> OnHealthCheck,
    int Port,
    IReadOnlyList<string> LogPaths);
