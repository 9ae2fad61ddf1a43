namespace Borvane.Engine;

/// <summary>Shakes the camera: a shot or a blast pushes it aside, and it returns by itself.</summary>
public sealed class Jolt
{
    private const float ReturnsPerSecond = 15;

    /// <summary>The camera's offset from its normal position, in metres.</summary>
    public Vector3 Offset { get; private set; }

    public void Push(Vector3 metres) => Offset += metres;

    internal void Advance(float delta) => Offset *= MathF.Exp(-ReturnsPerSecond * delta);
}
