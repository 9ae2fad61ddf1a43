using System.Globalization;
using Borvane.Protocol.Authentication;
using Borvane.Protocol.PlayerData;
using Mixed;

namespace Borvane.Client.Services;

/// <summary>Requests to the backend that don't concern what the player owns: login, profile and feature flags.</summary>
public interface IApiService
{
    /// <summary>The enabled features; null before the first answer.</summary>
    IReadOnlyReactiveProperty<FeatureFlags?> FeatureFlags { get; }

    IObservable<string> CheckGameAccess(string accountAddress);

    IObservable<AuthResponse> NexaportLogin(NexaportAccessToken nexaportAccessToken);

    IObservable<ProfileData> FetchPlayerProfile(string playerId);

    /// <summary>Never fails: emits false if there is no answer.</summary>
    IObservable<bool> CanReachServer();

    IObservable<FeatureFlags> GetFeatureFlags();

    IObservable<Unit> Disconnect(string account);
}

/// <summary>Keeps the enabled features.</summary>
public sealed class ApiServiceHandler
{
    private readonly ReactiveProperty<FeatureFlags?> featureFlags = new();

    public IReadOnlyReactiveProperty<FeatureFlags?> FeatureFlags => featureFlags;

    public void HandleGetFeatureFlagsResponse(FeatureFlags flags) => featureFlags.SetValueAndForceNotify(flags);
}

/// <inheritdoc cref="IApiService"/>
public sealed class ApiService(IWebService webService, Profile profile) : IApiService
{
    /// <summary>The time between two checks whether the backend can be reached, during matchmaking and matches.</summary>
    public static readonly TimeSpan NETWORK_CHECK_FREQ = TimeSpan.FromSeconds(6);

    private readonly BackendClient server = new(webService, profile.MetaServer);
    private readonly ApiServiceHandler apiServiceHandler = new();

    public IReadOnlyReactiveProperty<FeatureFlags?> FeatureFlags => apiServiceHandler.FeatureFlags;

    public static AuthRequest CreateLoginRequest(NexaportAccessToken nexaportAccessToken)
    {
        var version = SessionModel.GetCurrentClientVersion().Split('.');
        uint Part(int index) => uint.Parse(version[index], NumberStyles.None, CultureInfo.InvariantCulture);
        return new AuthRequest
        {
            ClientVersion = new SemVer { Major = Part(0), Minor = Part(1), Patch = Part(2) },
            JwtAccessToken = new() { AccessToken = nexaportAccessToken.AccessToken },
        };
    }

    public IObservable<string> CheckGameAccess(string accountAddress) => server
        .Post<ConnectResponse>("/api/v1/auth/connect", new ConnectRequest { WalletAddress = accountAddress }, ServerApiHelper.REQUEST_HEADERS)
        .Select(reply => reply.Nonce);

    public IObservable<AuthResponse> NexaportLogin(NexaportAccessToken nexaportAccessToken) => server
        .Post<AuthResponse>("/api/v1/auth/login", CreateLoginRequest(nexaportAccessToken), ServerApiHelper.REQUEST_HEADERS)
        .Do(reply =>
        {
            if (reply.Status != AuthResponse.Types.Status.Success)
                return;

            if (reply.Authorization is not { AuthorizationId.Length: > 0 })
                throw new RefusedReplyException("The backend accepted the login but returned no authorization.");

            ServerApiHelper.REQUEST_HEADERS[ServerApiHelper.Authorization] = reply.Authorization.AuthorizationId;
        });

    public IObservable<ProfileData> FetchPlayerProfile(string playerId) => server
        .Get<ProfileData>($"/api/v1/player/profile?wallet={Uri.EscapeDataString(playerId)}", ServerApiHelper.REQUEST_HEADERS)
        .Do(reply => World.Current.Log.Info($"{reply}"));

    public IObservable<bool> CanReachServer() => server.Ping("/api/v1/ping");

    public IObservable<FeatureFlags> GetFeatureFlags() => server
        .Get<FeatureFlags>("/api/v1/player/flags")
        .Do(apiServiceHandler.HandleGetFeatureFlagsResponse);

    public IObservable<Unit> Disconnect(string account) => Observable.Return(Unit.Default);
}
