namespace Borvane.Engine;

/// <summary>Makes a scene walkable: builds the world's navigation mesh when the scene stands, before anything else starts.</summary>
[StepOrder(-20000)]
public sealed class NavigationSurface : Component
{
    private NavigationMesh? mesh;

    /// <summary>Metres from edge to edge of what can be walked on; its middle is where the object stands.</summary>
    public float Size { get; set; } = 100;

    /// <summary>The layers of what stands in the way.</summary>
    public int Obstacles { get; set; } = -1;

    /// <summary>Kept between paths and obstacles: a little more than the movers' radius, so that they brush no wall.</summary>
    public float Radius { get; set; } = 0.45f;

    /// <summary>What is higher stands in nobody's way.</summary>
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
