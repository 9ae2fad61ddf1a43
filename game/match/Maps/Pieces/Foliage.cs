namespace Borvane.Game.Match.Maps;

/// <summary>Draws the leaves of trees, bushes and hedges.</summary>
internal static class Foliage
{
    /// <summary>A cloud of leaves.</summary>
    public static void Clump(MeshBuilder mesh, Vector3 center, Vector3 radii, uint seed) =>
        mesh.Blob(center, radii, 0.13f, 0.55f, 1, seed);
}
