namespace Borvane.Engine;

/// <summary>What a cast met, where, and how far from its start.</summary>
public readonly record struct ShapeHit(Shape Shape, Vector3 Point, float Distance);
