using PlayerProfile;

namespace Borvane.Client.Services;

/// <summary>The player's public profile; that of a guest until the backend has sent it.</summary>
public sealed class PlayerProfileRepository(IApiService apiService) : IPlayerProfileRepository
{
    private readonly ReactiveProperty<Profile> profile = new(new Profile());

    public IReactiveProperty<Profile> Profile => profile;

    public IObservable<Profile> FetchPlayerProfile(string walletAddress) => apiService
        .FetchPlayerProfile(walletAddress)
        .Select(reply => new Profile(reply))
        .Do(fetched => profile.Value = fetched, _ => profile.Value = new Profile());
}
