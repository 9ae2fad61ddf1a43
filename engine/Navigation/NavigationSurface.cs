namespace Borvane.Engine;

/// <summary>Builds the world's navigation mesh when all objects of the scene exist, before other components start.</summary>
[StepOrder(-20000)]
public sealed class NavigationSurface : Component
{
    private NavigationMesh? mesh;

    /// <summary>The edge length of the walkable area in metres. Its centre is the object's position.</summary>
    public float Size { get; set; } = 100;

    /// <summary>The layers of obstacles, one bit for each.</summary>
    public int Obstacles { get; set; } = -1;

    /// <summary>The distance between paths and obstacles: slightly more than an agent's radius, to keep off the walls.</summary>
    public float Radius { get; set; } = 0.45f;

    /// <summary>Shapes that begin above this height are no obstacles.</summary>
    public float Height { get; set; } = 1.8f;

    protected override void Started()
    {
        mesh = NavigationMesh.Build(World.Shapes, Bounds.Around(Position, new(Size / 2)), Radius, Height, Obstacles);
        World.Navigation = mesh;
    }

    protected override void Destroyed()
    {
        if (World.Navigation == mesh)
            World.Navigation = null;
    }
}
