using Borvane.Game.Core;
using Borvane.Protocol.Match;
using Borvane.Protocol.Matchmaking;

namespace Borvane.Client.Flow.Matchmaking;

/// <summary>
/// Finds matches without a matchmaking service: this machine starts a match server for each match, which ends when the player
/// leaves. If the command line names a server, that one is used instead.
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
        .Where(state => state is NetworkConnectionState.Disconnected or NetworkConnectionState.AwaitingResponse)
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
        World.Current.After(1).SelectMany(_ => StartServer(region)).SelectMany(server =>
        {
            matchAllocationAction?.Invoke(new() { MatchId = server.MatchId, NumPlayers = 1, MaxPlayers = MostPlayers, MatchServerDetails = server });
            return World.Current.After(2).Select(_ => new MatchCreated { MatchId = server.MatchId, MatchServerDetails = server });
        });

    public IObservable<MatchmakingMessage> CreatePrivateMatch(string region) => OneASecond(
        new() { CreatePrivateMatchResponse = new() { PrivateMatchCode = PrivateCode } },
        new()
        {
            PrivateMatchUpdate = new() { PrivateMatchCode = PrivateCode, NumPlayers = 10, MaxPlayers = MostPlayers, NumSpectators = 3, MaxSpectators = 4 },
        });

    public IObservable<MatchmakingMessage> RequestAndJoinPrivateMatch(string matchCode, PlayerLoadOutData loadOutData)
    {
        var answer = new JoinPrivateMatchResponse { PrivateMatchCode = matchCode };
        if (matchCode.Length < CodeLength)
        {
            answer.Status = JoinPrivateMatchResponse.Types.Status.ErrorMatchNotFound;
            return OneASecond(new MatchmakingMessage { JoinPrivateMatchResponse = answer });
        }

        return OneASecond(new MatchmakingMessage { JoinPrivateMatchResponse = answer }).Concat(StartServer(Region).SelectMany(server => OneASecond(
            new() { JoinPrivateMatchResult = new() { PrivateMatchCode = matchCode } },
            new() { MatchAllocation = new() { MatchId = server.MatchId, NumPlayers = 1, MaxPlayers = MostPlayers, MatchServerDetails = server } },
            new() { MatchUpdate = new() { MatchId = server.MatchId, NumPlayers = 1, MaxPlayers = MostPlayers } },
            new() { MatchCreated = new() { MatchId = server.MatchId, MatchServerDetails = server } })));
    }

    public IObservable<Unit> RequestCancelPrivateMatch(string matchCode) => World.Current.After(1).AsUnit();

    private static IObservable<MatchmakingMessage> OneASecond(params MatchmakingMessage[] messages) =>
        messages.Select(message => World.Current.After(1).Select(_ => message)).Concat();

    /// <summary>Emits the server once players can connect to it.</summary>
    private IObservable<MatchServerDetails> StartServer(string region) => servers.Start()
        .Select(address => new MatchServerDetails { MatchId = $"{Guid.NewGuid()}", Region = region, Host = address.Host, Port = (uint)address.Port });
}
