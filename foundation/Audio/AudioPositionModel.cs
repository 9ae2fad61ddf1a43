using Borvane.Engine;

namespace WQZ.Audio;

/// <summary>Where in the world the player hears from.</summary>
public sealed class AudioPositionModel
{
    public ReactiveProperty<Vector3> Position { get; } = new();
}
