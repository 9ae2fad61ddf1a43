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

    PrivateMatchJoin RequestAndJoinPrivateMatch(string matchCode, PlayerLoadOutData loadOutData);

    PrivateMatchCreation CreatePrivateMatch(string region);

    IObservable<Unit> RequestCancelPrivateMatch(string matchCode);
}

/// <summary>What is heard while a private match is joined. Disposing it ends the request.</summary>
public sealed record PrivateMatchJoin(
    IObservable<JoinPrivateMatchResponse> Response,
    IObservable<JoinPrivateMatchResult> Result,
    IObservable<MatchAllocation> Allocation,
    IObservable<MatchUpdate> Update,
    IObservable<MatchCreated> Created,
    IObservable<PrivateMatchCancelled> Cancelled,
    IDisposable Request) : IDisposable
{
    public void Dispose() => Request.Dispose();
}

/// <summary>What is heard while a private match is created and fills. Disposing it ends the request.</summary>
public sealed record PrivateMatchCreation(IObservable<CreatePrivateMatchResponse> Response, IObservable<PrivateMatchUpdate> Update, IDisposable Request)
    : IDisposable
{
    public void Dispose() => Request.Dispose();
}
