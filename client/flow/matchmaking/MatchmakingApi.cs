using System.Reactive.Subjects;
using Borvane.Client.Services;
using Borvane.Game.Core;
using Borvane.Protocol.Authentication;
using Borvane.Protocol.Matchmaking;
using PlayerProfile;
using MessageCase = Borvane.Protocol.Matchmaking.MatchmakingMessage.MessageOneofCase;

namespace Borvane.Client.Flow.Matchmaking;

/// <summary>Finds matches through the matchmaking service.</summary>
public sealed class MatchmakingApi : IMatchmakingApi
{
    private const string PRIVATE_MATCH = "private-match";
    private const string PUBLIC_MATCH = "matchmaking";
    private const string GameMode = "BATTLE_ROYALE_SOLO";

    /// <summary>The port of the matchmaking service. It doesn't depend on that of the backend.</summary>
    private const int Port = 8081;
    private const double RegionsKept = 60;

    private readonly IWebService webService;
    private readonly MatchmakingWebSocket mmWs;
    private readonly IDisposable disposable;
    private IObservable<IReadOnlySet<string>> regionsObservable;
    private bool isAuthorized;

    public MatchmakingApi(IWebService webService, Func<string, IWebChannel>? connect = null)
    {
        this.webService = webService;
        mmWs = new(connect ?? webService.Connect);
        regionsObservable = CreateRegionsObservable();
        disposable = World.Current.Every(RegionsKept).Subscribe(_ => regionsObservable = CreateRegionsObservable());
    }

    public void Cleanup() => disposable.Dispose();

    public IObservable<IReadOnlySet<string>> GetRegions() => regionsObservable;

    public IObservable<bool> IsValidRegion(string region) => regionsObservable.Select(regions => regions.Contains(region));

    public IObservable<MatchCreated> RequestAndJoinSoloMatch(
        string region, PlayerLoadOutData loadOutData, Action<MatchAllocation>? matchAllocationAction, Action<MatchUpdate>? matchUpdateAction)
    {
        var ask = new MatchmakingMessage
        {
            StartRequest = new()
            {
                GroupId = $"{Guid.NewGuid()}",
                GameMode = GameMode,
                Region = region,
                ExpectedGroupCount = 1,
                PlayerLoadOutData = loadOutData,
            },
        };
        return Ask(PUBLIC_MATCH, ask, MessageCase.MatchAllocation, MessageCase.MatchUpdate, MessageCase.MatchCreated)
            .Do(message =>
            {
                if (message.MatchAllocation is { } allocation)
                    matchAllocationAction?.Invoke(allocation);
                else if (message.MatchUpdate is { } update)
                    matchUpdateAction?.Invoke(update);
            })
            .Select(message => message.MatchCreated)
            .WhereNotNull()
            .Take(1)
            .Finally(CleanUp);
    }

    public IObservable<MatchmakingMessage> RequestAndJoinPrivateMatch(string matchCode, PlayerLoadOutData loadOutData)
    {
        var ask = new MatchmakingMessage
        {
            JoinPrivateMatchRequest = new() { PrivateMatchCode = matchCode.ToLowerInvariant(), PlayerLoadOutData = loadOutData },
        };
        return Ask(
                PRIVATE_MATCH,
                ask,
                MessageCase.JoinPrivateMatchResponse,
                MessageCase.JoinPrivateMatchResult,
                MessageCase.MatchAllocation,
                MessageCase.MatchUpdate,
                MessageCase.MatchCreated,
                MessageCase.PrivateMatchCancelled)
            .TakeUntil(static message => IsRefusal(message) || message.MatchCreated is not null || message.PrivateMatchCancelled is not null)
            .Finally(CleanUp);
    }

    /// <summary>Keeps the connection until the subscription is disposed: the host joins or cancels the match over it.</summary>
    public IObservable<MatchmakingMessage> CreatePrivateMatch(string region)
    {
        var ask = new MatchmakingMessage { CreatePrivateMatchRequest = new() { GameMode = GameMode, Region = region } };
        return Ask(PRIVATE_MATCH, ask, MessageCase.CreatePrivateMatchResponse, MessageCase.PrivateMatchUpdate)
            .TakeUntil(IsRefusal)
            .Finally(CleanUp);
    }

    public IObservable<Unit> RequestCancelPrivateMatch(string matchCode)
    {
        if (isAuthorized)
        {
            mmWs.SendMessage(new() { CancelPrivateMatchRequest = new() { PrivateMatchCode = matchCode } });
            CleanUp();
        }

        return Observable.Return(Unit.Default);
    }

    private static string AddressOf(string secure, string open)
    {
        var server = ProfileLoader.GetProfile().MetaServer;
        return $"{(server.IsSecure ? secure : open)}://{server.Hostname}:{Port}/";
    }

    private static bool IsRefusal(MatchmakingMessage message) => message.MessageCase switch
    {
        MessageCase.CreatePrivateMatchResponse => message.CreatePrivateMatchResponse.Status != CreatePrivateMatchResponse.Types.Status.Success,
        MessageCase.JoinPrivateMatchResponse => message.JoinPrivateMatchResponse.Status != JoinPrivateMatchResponse.Types.Status.Success,
        MessageCase.JoinPrivateMatchResult => message.JoinPrivateMatchResult.Status != JoinPrivateMatchResult.Types.Status.Success,
        _ => false,
    };

    private IObservable<bool> Connect(string endPoint)
    {
        var connecting = mmWs.Connect(AddressOf("wss", "ws") + endPoint, out var isNew);
        isAuthorized &= !isNew;
        return connecting;
    }

    /// <summary>
    /// Sends a request, and emits all messages of some kinds until the connection ends. It listens before it sends, so that it
    /// misses none.
    /// </summary>
    private IObservable<MatchmakingMessage> Ask(string endPoint, MatchmakingMessage request, params MessageCase[] kinds) => Observable
        .Defer(() => Connect(endPoint))
        .SelectMany(_ => kinds
            .Select(mmWs.ListenForMessage)
            .Append(Authorize().SelectMany(_ => Send(request)).IgnoreElements())
            .Merge());

    /// <summary>
    /// Sends a request. The service may answer it even if the authorization was refused. If it doesn't, the player's session has
    /// expired.
    /// </summary>
    private IObservable<MatchmakingMessage> Send(MatchmakingMessage request) => isAuthorized
        ? mmWs.SendMessage(request)
        : mmWs.SendMessage(request).Catch((Exception _) => Observable.Throw<MatchmakingMessage>(
            new WebRequestException("The matchmaking service has refused the authorization.", new(401, [], new Dictionary<string, string>()))));

    private IObservable<Unit> Authorize()
    {
        if (isAuthorized)
            return Observable.Return(Unit.Default);

        var session = ServiceLocator.Resolve<SessionModel>();
        return mmWs
            .SendMessage(new()
            {
                AuthRequest = new()
                {
                    PlayerId = session.SaveGameId.Value,
                    PlayerName = ServiceLocator.Resolve<IPlayerProfileRepository>().Profile.Value.PlayerName,
                    ClientVersion = new SemVer { Patch = 1 },
                    AuthorizationId = session.AuthorizationId.Value,
                },
            })
            .FirstAsync(message => message.MessageCase == MessageCase.AuthResponse)
            .Do(message => isAuthorized = message.AuthResponse.IsSuccess)
            .AsUnit();
    }

    private void CleanUp()
    {
        mmWs.Close();
        isAuthorized = false;
    }

    /// <summary>Splits the list of regions, which can have any names. Rejects a web page or JSON, which a proxy may return.</summary>
    private static IReadOnlySet<string> ReadRegions(string names) => names.AsSpan().ContainsAny('<', '"')
        ? throw new RefusedReplyException("The matchmaking service returned no list of regions.")
        : names.Split(',').ToHashSet();

    /// <summary>The first subscription sends the request, and all others share its answer.</summary>
    private IObservable<IReadOnlySet<string>> CreateRegionsObservable()
    {
        var answer = new AsyncSubject<IReadOnlySet<string>>();
        var isAsked = false;
        return Observable.Defer(() =>
        {
            if (!isAsked)
            {
                isAsked = true;
                webService.GetAsObservable($"{AddressOf("https", "http")}api/v1/regions")
                    .OrGiveUp()
                    .Select(ReadRegions)
                    .Do(static _ => { }, _ => regionsObservable = CreateRegionsObservable())
                    .Subscribe(answer);
            }

            return answer;
        });
    }
}
