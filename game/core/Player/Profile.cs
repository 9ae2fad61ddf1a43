using Borvane.Game.Core;
using Borvane.Protocol.PlayerData;

namespace PlayerProfile;

/// <summary>The player as others see them.</summary>
public sealed record Profile
{
    /// <summary>Creates the profile of a guest.</summary>
    public Profile() => PlayerName = GetRandomName();

    public Profile(ProfileData profileData)
    {
        HasProfile = profileData.PlayerName.Length > 0;
        PlayerName = HasProfile ? ShownName.Of(profileData.PlayerName) : GetRandomName();
        ProfilePicUrl = profileData.ProfilePicUrl;
        Tag = profileData.Tag;
        LastUpdated = profileData.LastUpdated?.ToDateTime() ?? DateTime.UnixEpoch;
    }

    public string PlayerName { get; set; }

    public bool HasProfile { get; set; }

    public string? ProfilePicUrl { get; set; }

    public uint Tag { get; set; }

    public DateTime LastUpdated { get; set; }

    public static string GetRandomName() =>
        NameRepository.HasInstance ? NameRepository.Instance.GetRandomGuestName() : NameRepository.DEFAULT_NAME;
}

/// <summary>Provides the local player's profile.</summary>
public interface IPlayerProfileRepository
{
    IReactiveProperty<Profile> Profile { get; }

    IObservable<Profile> FetchPlayerProfile(string walletAddress);
}
