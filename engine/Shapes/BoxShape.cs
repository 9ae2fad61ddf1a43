namespace Borvane.Engine;

/// <summary>A box at any angle.</summary>
public sealed class BoxShape : Shape
{
    /// <summary>Its whole width, height and depth.</summary>
    public Vector3 Size { get; set => Change(ref field, value); } = Vector3.One;

    internal override RoundedBox Measure() =>
        new(Object.ToWorld(Center), Vector3.Abs(Size * Object.Scale) / 2, Object.Rotation, 0);
}
