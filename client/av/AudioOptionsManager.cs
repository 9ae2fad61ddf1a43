using WQZ.Audio;

namespace Borvane.Client.Av;

/// <summary>Stores the player's volumes for the next start.</summary>
public sealed class AudioOptionsManager : Singleton<AudioOptionsManager>
{
    private const string VolumeKey = "audio_volume_";
    private const string MuteKey = "audio_mute_";
    private const string Master = "Master";

    private AudioManager audioManager = null!;

    private static StoredSettings Settings => World.Current.Settings;

    public static bool TryGetSavedVolume(string groupName, out float volume)
    {
        volume = Settings.Get(VolumeKey + groupName, 0f);
        return Settings.Has(VolumeKey + groupName);
    }

    public static bool IsMuted(string groupName) => Settings.Get(MuteKey + groupName, 0) == 1;

    public static void SaveVolume(string groupName, float volume) => Settings.Set(VolumeKey + groupName, volume);

    public static void SaveIsMuted(string groupName, bool isMuted) => Settings.Set(MuteKey + groupName, isMuted ? 1 : 0);

    public float GetSavedAudioGroupVolume(string groupName) =>
        TryGetSavedVolume(groupName, out var volume) ? volume : audioManager.GetAudioGroupVolume(groupName);

    public void SetAudioGroupVolume(string groupName, float volume)
    {
        audioManager.SetAudioGroupVolume(groupName, volume);
        SaveVolume(groupName, volume);
    }

    public void MuteGroup(string groupName)
    {
        // Muting it again would store the silence as the volume to go back to.
        if (IsMuted(groupName))
            return;

        SaveVolume(groupName, audioManager.GetAudioGroupVolume(groupName));
        audioManager.ToggleMuteGroup(groupName, true);
        SaveIsMuted(groupName, true);
    }

    public void UnmuteGroup(string groupName)
    {
        audioManager.ToggleMuteGroup(groupName, false);
        SaveIsMuted(groupName, false);
    }

    protected override void Started()
    {
        audioManager = AudioManager.Instance;
        foreach (var name in audioManager.AudioGroupNames)
        {
            if (TryGetSavedVolume(name, out var volume))
                audioManager.SetAudioGroupVolume(name, volume);

            if (IsMuted(name))
                audioManager.ToggleMuteGroup(name, true);
        }

        // The settings have no slider for this group, so the game would stay silent.
        audioManager.ToggleMuteGroup(Master, false);
    }
}
