using System.Reactive.Linq;
using Borvane.Client.Services;
using Borvane.Engine;
using Borvane.Protocol.Ads;
using Borvane.Protocol.Authentication;

namespace Borvane.Tests.Client.Services;

public sealed class SignInTests : IDisposable
{
    private readonly Account account = new(isOffline: false);

    public void Dispose() => account.Dispose();

    [Fact]
    public void A_stored_sign_in_is_used_until_it_expires_and_is_never_in_the_settings()
    {
        var now = new DateTimeOffset(account.World.Clock.UtcNow).ToUnixTimeSeconds();
        account.World.Settings.Set(AccessTokenModel.AccessTokenKey, $$"""{"access_token":"jwt","exp":{{now}},"wallet_address":"0xabc"}""");
        Assert.Equal("0xabc", Start().AccessToken.Value?.WalletAddress);
        Assert.False(account.World.Settings.Has(AccessTokenModel.AccessTokenKey));

        account.World.Step(1);
        Assert.Null(Start().AccessToken.Value);
        account.World.Secrets.Set(AccessTokenModel.AccessTokenKey, "{nonsense");
        Assert.Null(Start().AccessToken.Value);
        Assert.False(account.World.Secrets.Has(AccessTokenModel.AccessTokenKey));

        AccessTokenModel Start() => account.World.Run(() => new AccessTokenModel());
    }

    [Fact]
    public void Signing_in_and_out_changes_the_login_state()
    {
        var login = account.World.Run(() => new LoginService(account.Get<IApiService>(), account.Session));
        var changes = new List<bool>();
        login.IsLoggedIn.Subscribe(changes.Add);
        var token = new NexaportAccessToken { AccessToken = "jwt", WalletAddress = "0xabc" };
        account.Web.Answer("/api/v1/auth/login", new AuthResponse { Status = AuthResponse.Types.Status.InvalidIdentity });
        var refusal = Assert.Throws<Wallet.LoginException>(() => account.Await(() => login.NexaportLogin(token)));
        Assert.Equal((5, "Fake wallet address 0xabc not verified."), (refusal.Status, refusal.Message));

        account.Web.Answer("/api/v1/auth/login", new AuthResponse
        {
            SessionId = "session",
            Authorization = new() { PlayerId = "me", AuthorizationId = "key" },
        });
        account.Await(() => login.NexaportLogin(token));
        Assert.Equal(("me", "key", "session"), (account.Session.SaveGameId.Value, account.Session.AuthorizationId.Value, account.Session.SessionId.Value));
        account.Await(login.Disconnect);
        Assert.Equal([false, true, false], changes);
        account.Await(() => account.Get<IApiService>().FetchPlayerProfile("0xabc"));
        Assert.Equal("", account.Web.Sent[^1].Key);
    }

    [Theory]
    [InlineData(new[] { RewardedVideoState.Rewarded, RewardedVideoState.Closed }, RewardedVideoState.Rewarded | RewardedVideoState.Closed)]
    [InlineData(new[] { RewardedVideoState.Closed, RewardedVideoState.Rewarded }, RewardedVideoState.Rewarded | RewardedVideoState.Closed)]
    [InlineData(new[] { RewardedVideoState.Closed }, RewardedVideoState.Closed)]
    [InlineData(new[] { RewardedVideoState.FailedToShow }, RewardedVideoState.FailedToShow)]
    public void Only_a_watched_video_gives_a_reward(RewardedVideoState[] happens, RewardedVideoState ending)
    {
        var videos = new Videos(happens);
        var model = account.World.Run(() => new RewardedVideoModel(new ReactiveProperty<bool>(true), videos));
        Assert.Equal(ending, account.Await(() => model.ShowRewardedVideo(RewardedAdType.TypeDailyAd)));
        Assert.False(model.IsShowingRewardedVideo.Value);
        var none = account.World.Run(() => new RewardedVideoModel(new ReactiveProperty<bool>()));
        Assert.Equal(RewardedVideoState.FailedToShow, account.Await(() => none.ShowRewardedVideo(RewardedAdType.TypeDailyAd)));
    }

    private sealed class Videos(RewardedVideoState[] happens) : IRewardedVideoProvider
    {
        public IReadOnlyReactiveProperty<bool> IsAvailable { get; } = new ReactiveProperty<bool>(true);

        public IObservable<RewardedVideoState> Show() => World.Current.Every(0.2)
            .Take(happens.Length)
            .Select(i => happens[i])
            .Concat(Observable.Never<RewardedVideoState>());
    }
}
