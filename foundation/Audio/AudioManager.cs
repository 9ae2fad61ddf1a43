using System.Numerics;

namespace WQZ.Audio;

/// <summary>Plays the sounds of a program that has a player.</summary>
public abstract class AudioManager
{
    public abstract void PlayAudio(PositionalAudioClipContext context, Vector3 targetPosition);
}
