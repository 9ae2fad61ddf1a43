namespace Borvane.Engine;

/// <summary>A capsule along its object's up direction.</summary>
public class CapsuleShape : Shape
{
    public float Radius { get; set => Change(ref field, value); } = 0.5f;

    /// <summary>The whole height, including the round ends.</summary>
    public float Height { get; set => Change(ref field, value); } = 2;

    internal override RoundedBox Measure()
    {
        var scale = Vector3.Abs(Object.Scale);
        var radius = Radius * MathF.Max(scale.X, scale.Z);
        var line = MathF.Max(0, Height * scale.Y / 2 - radius);
        return new(Object.ToWorld(Center), new(0, line, 0), Object.Rotation, radius);
    }
}
