using Borvane.Engine;
using WQZ.Utility;

namespace WQZ.Audio;

/// <summary>Moves the audio listener to the position of <see cref="AudioPositionModel"/>.</summary>
public sealed class AudioListenerManager : Singleton<AudioListenerManager>
{
    protected override void Init() => ServiceLocator.Resolve<AudioPositionModel>().Position.Listen(this, position => Position = position);
}
