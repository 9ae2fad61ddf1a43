namespace Borvane.Game.Match.Maps;

/// <summary>A table with stools and a meal on it.</summary>
public sealed class Table : MapPiece
{
    protected override void AddShapes(SceneObject place) => Block(place, 0, 0, 1.6f, 0.85f, 0.9f);

    protected override void Draw(MeshBuilder mesh)
    {
        mesh.Color = Color.Hex(0x8A5E36);
        mesh.Fade = new(0, 0.7f, 0.66f);
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(-1, -1), (-1, 1), (1, -1), (1, 1)])
            mesh.Box(new(x * 0.66f, 0.36f, z * 0.32f), new(0.12f, 0.72f, 0.12f));

        mesh.Color = Color.Hex(0xB98650);
        mesh.Box(new(0, 0.77f, 0), new(1.6f, 0.1f, 0.9f), 0.03f);
        mesh.Color = Color.Hex(0xF1E9D8);
        mesh.Cylinder(new(0.4f, 0.82f, 0.1f), 0.04f, 0.17f, 0.2f, 10);
        mesh.Cylinder(new(-0.42f, 0.82f, -0.12f), 0.04f, 0.17f, 0.2f, 10);
        mesh.Color = Color.Hex(0xC98A4B);
        mesh.Cushion(new(0, 0.9f, 0.05f), new(0.36f, 0.18f, 0.22f), 0.08f);
        mesh.Color = Color.Hex(0x9C6C40);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            mesh.Cylinder(new(side * 0.3f, 0, side * 0.72f), 0.44f, 0.2f, 0.22f, 8);
    }
}
