using Borvane.Protocol.Matchmaking;

namespace Borvane.Client.Flow.Matchmaking;

/// <summary>Finds matches.</summary>
public interface IMatchmakingApi
{
    void Cleanup()
    {
    }

    /// <summary>Queues for a match; whoever stops listening leaves the queue. The stream gives the match once it is created.</summary>
    /// <param name="matchAllocationAction">Hears of the server, to which one can connect before.</param>
    IObservable<MatchCreated> RequestAndJoinSoloMatch(
        string region, PlayerLoadOutData loadOutData, Action<MatchAllocation>? matchAllocationAction = null, Action<MatchUpdate>? matchUpdateAction = null);

    IObservable<IReadOnlySet<string>> GetRegions();

    IObservable<bool> IsValidRegion(string region);

    /// <summary>
    /// Asks for a seat in a match among friends. The stream tells all that becomes of it, from the first answer on, and fails when
    /// nobody answers any more. Whoever stops listening gives his seat up.
    /// </summary>
    IObservable<MatchmakingMessage> RequestAndJoinPrivateMatch(string matchCode, PlayerLoadOutData loadOutData);

    /// <summary>Creates a match among friends. The stream tells its code and who has come; the match lives as long as somebody listens.</summary>
    IObservable<MatchmakingMessage> CreatePrivateMatch(string region);

    IObservable<Unit> RequestCancelPrivateMatch(string matchCode);
}
