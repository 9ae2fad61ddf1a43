namespace Borvane.Client.Av;

/// <summary>How loud the player wants each group of sounds, in decibels.</summary>
public interface IAudioOptions
{
    void MuteGroup(string groupName);

    void UnMuteGroup(string groupName);

    float GetGroupVolume(string groupName);

    void SetGroupVolume(string groupName, float volume);
}
