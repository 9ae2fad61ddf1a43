namespace Borvane.Engine;

/// <summary>Pushes the picture aside for a moment, as a shot or a blast does. It comes back by itself.</summary>
public sealed class Jolt
{
    private const float ReturnsPerSecond = 15;

    /// <summary>Metres from where the camera would stand.</summary>
    public Vector3 Offset { get; private set; }

    public void Push(Vector3 metres) => Offset += metres;

    internal void Advance(float delta) => Offset *= MathF.Exp(-ReturnsPerSecond * delta);
}
