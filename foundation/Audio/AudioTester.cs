using Borvane.Engine;

namespace WQZ.Audio;

/// <summary>A tool for sound designers: sets the volume of one group and plays one sound.</summary>
public sealed class AudioTester : Component
{
    public required AudioMixer TestMixer { get; init; }

    public required AudioMixerGroup TestMixerGroup { get; init; }

    public required AudioPlayerScriptableObject TestAudioPlayer { get; init; }

    public void ShowGroups()
    {
        foreach (var group in TestMixer.Groups)
            Log.Info(group.AssetName, this);
    }

    public void MuteTestMixer() => AudioManager.Instance.ToggleMuteGroup(TestMixerGroup, true);

    public void UnmuteTestMixer() => AudioManager.Instance.ToggleMuteGroup(TestMixerGroup, false);

    public void SetTestMixerVolume(float normalizedValue) =>
        AudioManager.Instance.SetAudioGroupVolume(TestMixerGroup.AssetName, AudioUtilities.ConvertNormalizedValueToVolume(normalizedValue));

    public void PlayTestAudio() => TestAudioPlayer.Play();

    public void StopTestAudio() => TestAudioPlayer.Stop();
}
