namespace Borvane.Engine;

/// <summary>The shape that a cast hit, the point of contact, and its distance from the start.</summary>
public readonly record struct ShapeHit(Shape Shape, Vector3 Point, float Distance);
