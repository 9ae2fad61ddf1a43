using Borvane.Protocol.Matchmaking;

namespace Borvane.Client.Flow.Matchmaking;

/// <summary>Finds matches.</summary>
public interface IMatchmakingApi
{
    void Cleanup()
    {
    }

    /// <summary>
    /// Queues for a match, and leaves the queue when the subscription is disposed. The stream emits the match once it is created.
    /// </summary>
    /// <param name="matchAllocationAction">Called once the server is known. The client can connect to it before the match exists.</param>
    IObservable<MatchCreated> RequestAndJoinSoloMatch(
        string region, PlayerLoadOutData loadOutData, Action<MatchAllocation>? matchAllocationAction = null, Action<MatchUpdate>? matchUpdateAction = null);

    IObservable<IReadOnlySet<string>> GetRegions();

    IObservable<bool> IsValidRegion(string region);

    /// <summary>
    /// Asks for a place in a private match. The stream emits all messages about it, from the first answer on, and fails when the
    /// service doesn't answer any more. Disposing the subscription gives the place up.
    /// </summary>
    IObservable<MatchmakingMessage> RequestAndJoinPrivateMatch(string matchCode, PlayerLoadOutData loadOutData);

    /// <summary>
    /// Creates a private match. The stream emits its code and the number of players. The match lives until the subscription is
    /// disposed.
    /// </summary>
    IObservable<MatchmakingMessage> CreatePrivateMatch(string region);

    IObservable<Unit> RequestCancelPrivateMatch(string matchCode);
}
