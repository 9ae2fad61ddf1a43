using System.Numerics;
using Borvane.Engine;

namespace WQZ.Audio;

/// <summary>A sound as its designer has set it up.</summary>
public abstract class AudioPlayerScriptableObject : DataAsset
{
    public abstract void Play(Vector3 targetPosition);
}
