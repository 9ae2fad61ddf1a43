using Borvane.Game.Core;
using Borvane.Protocol.Match;
using Borvane.Protocol.Matchmaking;

namespace Borvane.Client.Flow.Matchmaking;

/// <summary>
/// Finds matches without a service: each one on a match server that this machine starts for it, and that ends when the player
/// leaves. A command line that names a server gets that one.
/// </summary>
public sealed class EmbeddedMatchmakingApi : IMatchmakingApi
{
    private const string Region = "local";
    private const string PrivateCode = "907153";
    private const int CodeLength = 6;
    private const uint MostPlayers = 20;

    private readonly OwnMatchServers servers = new();
    private readonly IDisposable leaving;

    public EmbeddedMatchmakingApi(IStateEvents stateEvents) => leaving = stateEvents.NetworkState
        .Where(state => state == NetworkConnectionState.Disconnected)
        .Subscribe(_ => servers.End());

    public void Cleanup()
    {
        leaving.Dispose();
        servers.Dispose();
    }

    public IObservable<IReadOnlySet<string>> GetRegions() => Observable.Return<IReadOnlySet<string>>(new HashSet<string> { Region });

    public IObservable<bool> IsValidRegion(string region) => Observable.Return(region == Region);

    public IObservable<MatchCreated> RequestAndJoinSoloMatch(
        string region, PlayerLoadOutData loadOutData, Action<MatchAllocation>? matchAllocationAction, Action<MatchUpdate>? matchUpdateAction) =>
        Allocate(region).SelectMany(server =>
        {
            matchAllocationAction?.Invoke(new() { MatchId = server.MatchId, NumPlayers = 1, MaxPlayers = MostPlayers, MatchServerDetails = server });
            return World.Current.After(2).Select(_ => new MatchCreated { MatchId = server.MatchId, MatchServerDetails = server });
        });

    public PrivateMatchCreation CreatePrivateMatch(string region)
    {
        var response = After(1, new CreatePrivateMatchResponse { PrivateMatchCode = PrivateCode }).Replay(1);
        var update = After(2, new PrivateMatchUpdate { PrivateMatchCode = PrivateCode, NumPlayers = 10, MaxPlayers = MostPlayers, NumSpectators = 3, MaxSpectators = 4 }).Replay(1);
        return new(response, update, new CompositeDisposable(response.Connect(), update.Connect()));
    }

    public PrivateMatchJoin RequestAndJoinPrivateMatch(string matchCode, PlayerLoadOutData loadOutData)
    {
        var isKnown = matchCode.Length >= CodeLength;
        var response = After(1, new JoinPrivateMatchResponse
        {
            Status = isKnown ? JoinPrivateMatchResponse.Types.Status.Success : JoinPrivateMatchResponse.Types.Status.ErrorMatchNotFound,
            PrivateMatchCode = matchCode,
        }).Replay(1);
        var server = (isKnown ? Allocate(Region) : Observable.Never<MatchServerDetails>()).Replay(1);
        IObservable<T> Follow<T>(int seconds, Func<MatchServerDetails, T> tell) => server.SelectMany(found => After(seconds, tell(found)));
        return new(
            response,
            Follow(1, _ => new JoinPrivateMatchResult { PrivateMatchCode = matchCode }),
            Follow(2, found => new MatchAllocation { MatchId = found.MatchId, NumPlayers = 1, MaxPlayers = MostPlayers, MatchServerDetails = found }),
            Follow(3, found => new MatchUpdate { MatchId = found.MatchId, NumPlayers = 1, MaxPlayers = MostPlayers }),
            Follow(4, found => new MatchCreated { MatchId = found.MatchId, MatchServerDetails = found }),
            Observable.Never<PrivateMatchCancelled>(),
            new CompositeDisposable(response.Connect(), server.Connect()));
    }

    public IObservable<Unit> RequestCancelPrivateMatch(string matchCode) => World.Current.After(1).AsUnit();

    private static IObservable<T> After<T>(double seconds, T value) => World.Current.After(seconds).Select(_ => value);

    /// <summary>A second, and as long as the server takes until one can connect.</summary>
    private IObservable<MatchServerDetails> Allocate(string region) => World.Current.After(1)
        .SelectMany(_ => servers.Start())
        .Select(address => new MatchServerDetails { MatchId = $"{Guid.NewGuid()}", Region = region, Host = address.Host, Port = (uint)address.Port });
}
