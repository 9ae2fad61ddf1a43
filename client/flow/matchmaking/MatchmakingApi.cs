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

    /// <summary>The service's own, whatever the backend's is.</summary>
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
        var connecting = Connect(PUBLIC_MATCH);
        var created = new AsyncSubject<MatchCreated>();
        mmWs.ListenForMessage(MessageCase.MatchCreated).Select(message => message.MatchCreated).Take(1).Subscribe(created);
        return connecting
            .Do(_ =>
            {
                mmWs.ListenForMessage(MessageCase.MatchAllocation).Subscribe(message => matchAllocationAction?.Invoke(message.MatchAllocation));
                mmWs.ListenForMessage(MessageCase.MatchUpdate).Subscribe(message => matchUpdateAction?.Invoke(message.MatchUpdate));
            })
            .SelectMany(_ => Authorize())
            .SelectMany(_ => mmWs.SendMessage(new()
            {
                StartRequest = new()
                {
                    GroupId = $"{Guid.NewGuid()}",
                    GameMode = GameMode,
                    Region = region,
                    ExpectedGroupCount = 1,
                    PlayerLoadOutData = loadOutData,
                },
            }))
            .SelectMany(_ => created)
            .Finally(CleanUp);
    }

    public PrivateMatchJoin RequestAndJoinPrivateMatch(string matchCode, PlayerLoadOutData loadOutData)
    {
        var (response, result, allocation) = (new Subject<JoinPrivateMatchResponse>(), new Subject<JoinPrivateMatchResult>(), new Subject<MatchAllocation>());
        var (update, created, cancelled) = (new Subject<MatchUpdate>(), new Subject<MatchCreated>(), new Subject<PrivateMatchCancelled>());
        var request = new CompositeDisposable();
        void Listen()
        {
            Hear(request, MessageCase.JoinPrivateMatchResponse, message => message.JoinPrivateMatchResponse, response,
                reply => reply.Status != JoinPrivateMatchResponse.Types.Status.Success);
            Hear(request, MessageCase.JoinPrivateMatchResult, message => message.JoinPrivateMatchResult, result,
                reply => reply.Status != JoinPrivateMatchResult.Types.Status.Success);
            Hear(request, MessageCase.MatchAllocation, message => message.MatchAllocation, allocation);
            Hear(request, MessageCase.MatchUpdate, message => message.MatchUpdate, update);
            Hear(request, MessageCase.MatchCreated, message => message.MatchCreated, created);
            Hear(request, MessageCase.PrivateMatchCancelled, message => message.PrivateMatchCancelled, cancelled, _ => true);
        }

        var ask = new MatchmakingMessage
        {
            JoinPrivateMatchRequest = new() { PrivateMatchCode = matchCode.ToLowerInvariant(), PlayerLoadOutData = loadOutData },
        };
        var isCreated = new AsyncSubject<MatchCreated>();
        request.Add(created.Take(1).Subscribe(isCreated));
        request.Add(Observable.Defer(() => Ask(Listen, ask)).SelectMany(_ => isCreated).Finally(CleanUp).Subscribe(this, _ => { }));
        return new(response, result, allocation, update, created, cancelled, request);
    }

    public PrivateMatchCreation CreatePrivateMatch(string region)
    {
        var (response, update, request) = (new Subject<CreatePrivateMatchResponse>(), new Subject<PrivateMatchUpdate>(), new CompositeDisposable());
        void Listen()
        {
            Hear(request, MessageCase.CreatePrivateMatchResponse, message => message.CreatePrivateMatchResponse, response,
                reply => reply.Status != CreatePrivateMatchResponse.Types.Status.Success);
            Hear(request, MessageCase.PrivateMatchUpdate, message => message.PrivateMatchUpdate, update);
        }

        // The connection stays while the request does: whoever created the match joins or cancels it over the same one.
        var ask = new MatchmakingMessage { CreatePrivateMatchRequest = new() { GameMode = GameMode, Region = region } };
        request.Add(Disposable.Create(CleanUp));
        request.Add(Observable.Defer(() => Ask(Listen, ask)).Subscribe(this, _ => { }));
        return new(response, update, request);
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

    private IObservable<bool> Connect(string endPoint)
    {
        var connecting = mmWs.Connect(AddressOf("wss", "ws") + endPoint, out var isNew);
        isAuthorized &= !isNew;
        return connecting;
    }

    private IObservable<MatchmakingMessage> Ask(Action listen, MatchmakingMessage request) => Connect(PRIVATE_MATCH)
        .Do(_ => listen())
        .SelectMany(_ => Authorize())
        .SelectMany(_ => mmWs.SendMessage(request));

    /// <summary>Passes on what the service says of a kind. What ends the request also ends the connection.</summary>
    private void Hear<T>(CompositeDisposable request, MessageCase kind, Func<MatchmakingMessage, T> read, Subject<T> into, Func<T, bool>? isEnd = null) =>
        request.Add(mmWs.ListenForMessage(kind).Select(read).Subscribe(message =>
        {
            into.OnNext(message);
            if (isEnd?.Invoke(message) == true)
                CleanUp();
        }));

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
            .Where(message => message.MessageCase == MessageCase.AuthResponse)
            .Do(message => isAuthorized = message.AuthResponse.IsSuccess)
            .AsUnit();
    }

    private void CleanUp()
    {
        mmWs.Close();
        isAuthorized = false;
    }

    /// <summary>Asked for once, by whoever wants to know first.</summary>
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
                    .Select(body => (IReadOnlySet<string>)body.Split(',').ToHashSet())
                    .Do(static _ => { }, _ => regionsObservable = CreateRegionsObservable())
                    .Subscribe(answer);
            }

            return answer;
        });
    }
}
