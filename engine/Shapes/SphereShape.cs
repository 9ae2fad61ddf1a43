namespace Borvane.Engine;

/// <summary>A sphere. If its object is stretched along one axis, the whole sphere gets larger.</summary>
public sealed class SphereShape : Shape
{
    public float Radius { get; set => Change(ref field, value); } = 0.5f;

    internal override RoundedBox Measure()
    {
        var scale = Vector3.Abs(Object.Scale);
        return new(Object.ToWorld(Center), Vector3.Zero, Quaternion.Identity, Radius * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z)));
    }
}
