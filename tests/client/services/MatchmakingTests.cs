using Borvane.Client.Flow.Matchmaking;
using Borvane.Client.Services;
using Borvane.Engine;
using Borvane.Protocol.Matchmaking;
using Google.Protobuf;
using PlayerProfile;
using WQZ;
using MessageCase = Borvane.Protocol.Matchmaking.MatchmakingMessage.MessageOneofCase;

namespace Borvane.Tests.Client.Services;

public sealed class MatchmakingTests : IDisposable
{
    private readonly Account account = new(isOffline: false);
    private readonly List<Service> services = [];
    private readonly IMatchmakingApi api;
    private Func<MatchmakingMessage?> authorize = () => new() { AuthResponse = new() { IsSuccess = true } };

    public MatchmakingTests() => api = account.World.Run(() =>
    {
        ServiceLocator.Register<IPlayerProfileRepository>(new PlayerProfileRepository(ServiceLocator.Resolve<IApiService>()));
        return new MatchmakingApi(account.Web, address =>
        {
            services.Add(new(() => authorize()));
            return services[^1];
        });
    });

    public void Dispose() => account.Dispose();

    [Fact]
    public void A_queued_player_gets_the_server_address_and_then_the_match()
    {
        var created = new List<string>();
        var allocated = new List<uint>();
        var updates = 0;
        var queue = account.World.Run(() => api
            .RequestAndJoinSoloMatch("north", new(), allocation => allocated.Add(allocation.MatchServerDetails.Port), _ => updates++)
            .Subscribe(match => created.Add(match.MatchId)));
        var service = services[0];
        service.Tell(new() { MatchAllocation = new() { MatchServerDetails = new() { Port = 7 } } });
        service.Tell(new() { MatchUpdate = new() });
        Assert.Equal([MessageCase.AuthRequest, MessageCase.StartRequest], service.Heard.Select(message => message.MessageCase));
        Assert.Equal([0u, 1u], service.Heard.Select(message => message.SequenceId));
        account.World.Step(5.1);
        Assert.Equal(MessageCase.None, service.Heard[^1].MessageCase);
        service.Tell(new() { MatchCreated = new() { MatchId = "match" } });
        Assert.Equal("match", Assert.Single(created));
        Assert.Equal((7u, 1), (Assert.Single(allocated), updates));
        Assert.False(service.IsOpen);
        queue.Dispose();

        account.World.Run(() => api.RequestAndJoinSoloMatch("north", new()).Subscribe().Dispose());
        Assert.False(services[1].IsOpen);
    }

    /// <summary>The authorization is only valid for one connection.</summary>
    [Fact]
    public void Each_new_connection_authenticates()
    {
        Exception? loss = null;
        account.World.Run(() => api.CreatePrivateMatch("north").Subscribe(_ => { }, error => loss = error));
        account.World.Run(services[0].Drop);
        Assert.IsType<IOException>(loss);
        var codes = new List<string>();
        account.World.Run(() => api.RequestAndJoinPrivateMatch("ABC", new()).Subscribe(reply => codes.Add(reply.JoinPrivateMatchResponse.PrivateMatchCode)));
        Assert.Equal([MessageCase.AuthRequest, MessageCase.JoinPrivateMatchRequest], services[1].Heard.Select(message => message.MessageCase));
        Assert.Equal("abc", services[1].Heard[1].JoinPrivateMatchRequest.PrivateMatchCode);
        services[1].Tell(new()
        {
            JoinPrivateMatchResponse = new() { Status = JoinPrivateMatchResponse.Types.Status.ErrorMatchNotFound, PrivateMatchCode = "abc" },
        });
        Assert.Equal(["abc"], codes);
        Assert.False(services[1].IsOpen);
    }

    [Theory]
    [InlineData(true, typeof(TimeoutException))]
    [InlineData(false, typeof(InvalidOperationException))]
    public void A_request_fails_if_the_service_does_not_confirm_the_authorization(bool isSilent, Type expected)
    {
        Exception? failure = null;
        authorize = () => isSilent ? null : new() { StartResponse = new() };
        account.World.Run(() => api.RequestAndJoinSoloMatch("north", new()).Subscribe(_ => { }, error => failure = error));
        account.World.Run(() => services[0].TellRaw([1, 2, 3]));
        account.World.Step(5.1);
        Assert.IsType(expected, failure);
        Assert.False(services[0].IsOpen);
    }

    [Fact]
    public void Regions_are_requested_until_they_arrive()
    {
        const string path = "/api/v1/regions";
        account.Web.Hold(path);
        Exception? failure = null;
        account.World.Run(() => api.GetRegions().Subscribe(_ => { }, error => failure = error));
        account.World.Step(31);
        Assert.IsType<WebRequestException>(failure);

        account.Web.Hold(path)();
        foreach (var page in new[] { "<!doctype html><title>Welcome</title>", """{"error":"no route"}""" })
        {
            account.Web.Answer(path, page);
            Assert.Throws<RefusedReplyException>(() => account.Await(api.GetRegions));
        }

        account.Web.Answer(path, "köln.1 (eu), south\n");
        Assert.True(account.Await(() => api.IsValidRegion("köln.1 (eu)")));
    }

    [Fact]
    public void The_best_region_is_stored()
    {
        // These are no valid host names, so they never answer.
        account.Await(() => GameLiftPinger.FindBestRegion(["far off", "local", "farther off"]));
        Assert.Equal("local", account.World.Run(GameLiftPinger.GetRegion));
    }

    /// <summary>A matchmaking service that accepts everything.</summary>
    /// <param name="authorize">The response to the authorization, if any.</param>
    private sealed class Service(Func<MatchmakingMessage?> authorize) : IWebChannel
    {
        public event Action? Opened;

        public event Action<byte[]>? Received;

        public event Action? Closed;

        public List<MatchmakingMessage> Heard { get; } = [];

        public bool IsOpen { get; private set; }

        public void Open()
        {
            IsOpen = true;
            Opened?.Invoke();
        }

        public void Send(byte[] frame)
        {
            var message = MatchmakingMessage.Parser.ParseFrom(frame);
            Heard.Add(message);
            var reply = message.MessageCase == MessageCase.AuthRequest ? authorize() : new();
            if (reply is null)
                return;

            reply.SequenceId = message.SequenceId;
            reply.IsResponse = true;
            Tell(reply);
        }

        public void Tell(MatchmakingMessage message) => TellRaw(message.ToByteArray());

        public void TellRaw(byte[] frame) => Received?.Invoke(frame);

        public void Drop()
        {
            IsOpen = false;
            Closed?.Invoke();
        }

        public void Dispose() => IsOpen = false;
    }
}
