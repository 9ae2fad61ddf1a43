using Borvane.Engine;

namespace WQZ.Audio;

/// <summary>The position in the world from which the player hears.</summary>
public sealed class AudioPositionModel
{
    public ReactiveProperty<Vector3> Position { get; } = new();
}
