using Borvane.Game.Core;
using Borvane.Protocol.Authentication;
using Borvane.Protocol.PlayerData;
using Google.Protobuf.WellKnownTypes;

namespace Borvane.Client.Services.Offline;

/// <summary>Replaces the backend: accepts every player, and gives them new ids at each start.</summary>
public sealed class EmbeddedApiService : IApiService
{
    private readonly ApiServiceHandler apiServiceHandler = new();
    private readonly FeatureFlags featureFlags = new();
    private ProfileData? profile;

    public IReadOnlyReactiveProperty<FeatureFlags?> FeatureFlags => apiServiceHandler.FeatureFlags;

    public IObservable<string> CheckGameAccess(string accountAddress) => Observable.Return("Editor");

    public IObservable<AuthResponse> NexaportLogin(NexaportAccessToken nexaportAccessToken) => Observable.Return(new AuthResponse
    {
        SessionId = $"{Guid.NewGuid()}",
        Authorization = new Authorization { PlayerId = $"{Guid.NewGuid()}", AuthorizationId = $"{Guid.NewGuid()}" },
    });

    public IObservable<ProfileData> FetchPlayerProfile(string playerId) => Observable.Defer(() => Observable.Return(profile ??= MakeProfile()));

    public IObservable<bool> CanReachServer() => Observable.Return(true);

    public IObservable<FeatureFlags> GetFeatureFlags() => Observable.Return(featureFlags).Do(apiServiceHandler.HandleGetFeatureFlagsResponse);

    public IObservable<Unit> Disconnect(string account) => Observable.Return(Unit.Default);

    /// <summary>Without a picture, as the screens have one for players without their own.</summary>
    private static ProfileData MakeProfile() => new()
    {
        PlayerName = NameRepository.HasInstance ? NameRepository.Instance.GetRandomPlayerName() : "",
        LastUpdated = Timestamp.FromDateTime(World.Current.Clock.UtcNow),
    };
}
