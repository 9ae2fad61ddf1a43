namespace Borvane.Engine;

public sealed partial class World
{
    /// <summary>Where agents walk; the map sets it.</summary>
    public NavigationMesh? Navigation { get; set; }
}
