namespace Borvane.Game.Match;

/// <summary>
/// The library of the service that hosts match servers, as far as the game needs it. A program that runs there registers it.
/// What it is asked while people play answers later, so that no tick waits for it.
/// </summary>
public interface IGameLiftServer
{
    GenericOutcome InitSDK();

    /// <summary>Asks for matches.</summary>
    GenericOutcome ProcessReady(ProcessParameters parameters);

    GenericOutcome ActivateGameSession();

    Task<DescribePlayerSessionsOutcome> DescribePlayerSessions(string gameSessionId, PlayerSessionStatus status);

    Task<GenericOutcome> AcceptPlayerSession(string playerSessionId);

    GenericOutcome ProcessEnding();

    void Destroy();
}

/// <summary>How a call to the hosting service went.</summary>
/// <param name="Error">Why it failed; none when it did not.</param>
public record GenericOutcome(string? Error = null)
{
    public bool Success => Error is null;
}

public sealed record DescribePlayerSessionsOutcome(IReadOnlyList<PlayerSession> PlayerSessions, string? Error = null) : GenericOutcome(Error);

/// <summary>What a server tells of itself. The service may call back on any thread.</summary>
public sealed record ProcessParameters(
    Action<GameSession> OnStartGameSession,
    Action OnProcessTerminate,
    Func<bool> OnHealthCheck,
    int Port,
    IReadOnlyList<string> LogPaths);
