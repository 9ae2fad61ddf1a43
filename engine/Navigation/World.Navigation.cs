namespace Borvane.Engine;

public sealed partial class World
{
    /// <summary>The mesh on which agents walk, built by the map's <see cref="NavigationSurface"/>.</summary>
    public NavigationMesh? Navigation { get; set; }
}
