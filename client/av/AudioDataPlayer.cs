using WQZ.Audio;

namespace Borvane.Client.Av;

/// <summary>Plays a sound when its object is activated, and can stop it when that is deactivated.</summary>
public sealed class AudioDataPlayer : Component
{
    public required AudioPlayerScriptableObject AudioData { get; init; }

    public bool PlayOnEnable { get; init; } = true;

    public bool StopOnDisable { get; init; }

    protected override void Enabled()
    {
        if (PlayOnEnable)
            AudioData.Play();
    }

    protected override void Disabled()
    {
        if (StopOnDisable)
            AudioData.Stop();
    }
}
