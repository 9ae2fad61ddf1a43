using System.Net.Sockets;
using System.Text;
using Borvane.Client.Flow.Matchmaking;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Engine;
using Borvane.Protocol.Authentication;
using PlayerProfile;
using WQZ;
using Status = Borvane.Protocol.Authentication.AuthResponse.Types.Status;

namespace Borvane.Tests.Client.Services;

/// <summary>The platform's response to a sign-in in the browser, which the browser sends to this machine.</summary>
public sealed class PlatformSignInTests : IDisposable
{
    private const string Answer = "&access_token=jwt&exp=4000000000&jti=1&player_id=p&scope=s&token_type=t&wallet_address=0xabc";

    // Several test runs may run at the same time.
    private readonly string address = $"http://127.{1 + Environment.ProcessId / 250 % 250}.{Environment.ProcessId % 250}.250:47823/login/";
    private readonly Account account = new(isOffline: false);
    private readonly AccessTokenModel tokens;
    private readonly HttpClient browser = new();

    public PlatformSignInTests()
    {
        tokens = account.World.Run(() => new AccessTokenModel());
        account.Web.Answer("/api/v1/auth/login", new AuthResponse
        {
            SessionId = "session",
            Authorization = new() { PlayerId = "me", AuthorizationId = "key" },
        });
        account.World.Run(() =>
        {
            account.Session.AuthorizationId.Value = "";
            ServiceLocator.Register(tokens);
            ServiceLocator.Register<IPlayerProfileRepository>(new PlayerProfileRepository(ServiceLocator.Resolve<IApiService>()));
            ServiceLocator.Register<ILoginService>(new LoginService(ServiceLocator.Resolve<IApiService>(), account.Session));
            ServiceLocator.Register<IMatchmakingApi>(new MatchmakingApi(account.Web));
            var errors = new SceneObject("errors");
            GenericPopup.AddTo(errors.Add(new ScreenRoot()));
            errors.Add(new NavigatorViewModelProvider());
            errors.Add(new ErrorPopupManagerProvider());
            account.World.Place(errors);
            var place = new SceneObject("lobby");
            place.Add(new NavigatorViewModelProvider());
            var view = place.AddChild("sign-in").Add(new EmptyReactiveView());
            place.Add(new NexaportConnectorViewModelProvider
            {
                ConnectRoute = place.Add(new PanelRoute { View = view }),
                Links = place.Add(new LoginLinks { Address = address }),
                OpenNexaportUrl = place.Add(new OpenUrl { DefaultUrlSettings = new("https://new.example") }),
            });
            account.World.Place(place);
        });
        account.World.Step(0.1);
    }

    public void Dispose()
    {
        account.Dispose();
        browser.Dispose();
    }

    [Fact]
    public async Task Only_the_expected_response_signs_the_player_in_and_only_once()
    {
        await Assert.ThrowsAsync<HttpRequestException>(() => Open("any"));

        account.World.Run(tokens.GenerateLoginToken);
        var token = tokens.LoginToken.Value!;
        await Open("another");
        Assert.Equal((true, ""), (IsErrorShown(), account.Session.ConnectedAccount.Value));

        await Open(token);
        Assert.Equal(("0xabc", "key"), (account.Session.ConnectedAccount.Value, account.Session.AuthorizationId.Value));
        await Assert.ThrowsAsync<HttpRequestException>(() => Open(token));
    }

    [Fact]
    public async Task A_player_without_a_wallet_can_sign_in_again()
    {
        account.World.Run(tokens.GenerateLoginToken);
        await browser.GetAsync($"{address}?login_token={tokens.LoginToken.Value}{Answer.Replace("0xabc", "")}");
        Steps();
        Assert.True(IsErrorShown());

        account.World.Run(tokens.GenerateLoginToken);
        await Open(tokens.LoginToken.Value!);
        Assert.Equal("0xabc", account.Session.ConnectedAccount.Value);
    }

    [Theory]
    [InlineData("GET /login/ HTTP/1.1\r\nHost: {0}\r\n\r\n", true)]
    [InlineData("POST /login/ HTTP/1.1\r\nHost: {0}\r\nContent-Length: 9\r\n\r\n", false)]
    public async Task The_sign_in_works_after_aborted_and_unfinished_requests(string request, bool isAborted)
    {
        account.World.Run(tokens.GenerateLoginToken);
        var place = new Uri(address);
        var others = Enumerable.Range(0, 30).Select(_ => new TcpClient(place.Host, place.Port)).ToArray();
        foreach (var other in others)
        {
            other.LingerState = new(enable: true, seconds: 0);
            other.GetStream().Write(Encoding.ASCII.GetBytes(string.Format(request, place.Authority)));
            if (isAborted)
                other.Close();
        }

        browser.Timeout = TimeSpan.FromSeconds(5);
        await Open(tokens.LoginToken.Value!);
        Assert.Equal("0xabc", account.Session.ConnectedAccount.Value);
        Array.ForEach(others, other => other.Dispose());
    }

    [Theory]
    [InlineData(401, Status.Success, false)]
    [InlineData(0, Status.InvalidSession, false)]
    [InlineData(0, Status.MaintenanceInProgress, true)]
    [InlineData(503, Status.Success, true)]
    public void A_stored_sign_in_is_deleted_only_if_the_backend_rejects_the_player(int error, Status refusal, bool isKept)
    {
        if (error > 0)
            account.Web.Fail("/api/v1/auth/login", error);
        else
            account.Web.Answer("/api/v1/auth/login", new AuthResponse { Status = refusal });

        var token = new NexaportAccessToken { AccessToken = "jwt", WalletAddress = "0xabc" };
        tokens.SaveAccessToken(token);
        account.World.Run(() => tokens.SetAccessToken(token));
        Steps();
        Assert.True(IsErrorShown());
        Assert.Equal(isKept, account.World.Secrets.Has(AccessTokenModel.AccessTokenKey));
    }

    [Fact]
    public void A_sign_in_stays_valid_while_the_backend_is_unavailable()
    {
        account.Web.Fail("/api/v1/auth/login", 0);
        account.World.Run(() => tokens.SetAccessToken(new() { AccessToken = "jwt", WalletAddress = "0xabc" }));
        Steps();
        account.Web.Answer("/api/v1/auth/login", new AuthResponse { Authorization = new() { PlayerId = "me", AuthorizationId = "key" } });
        account.World.Run(() => account.World.Scenes.FindComponent<GenericPopupView>()!.OkButton.Button.Use());
        Steps();
        Assert.Equal(("0xabc", "key"), (account.Session.ConnectedAccount.Value, account.Session.AuthorizationId.Value));
    }

    private async Task Open(string token)
    {
        await browser.GetAsync($"{address}?login_token={token}{Answer}");
        Steps();
    }

    private void Steps()
    {
        for (var frame = 0; frame < 30; frame++)
            account.World.Step(0.05);
    }

    private bool IsErrorShown() => account.World.Scenes.FindComponent<GenericPopupView>() is { IsActivated: true };
}
