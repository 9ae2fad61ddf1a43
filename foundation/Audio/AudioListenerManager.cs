using Borvane.Engine;
using WQZ.Utility;

namespace WQZ.Audio;

/// <summary>Keeps the ear where the player hears from.</summary>
public sealed class AudioListenerManager : Singleton<AudioListenerManager>
{
    protected override void Init() => ServiceLocator.Resolve<AudioPositionModel>().Position.Listen(this, position => Position = position);
}
