namespace Borvane.Game.Match.Maps;

/// <summary>A tree with a round crown. Its trunk stops shots, but its crown doesn't hide characters.</summary>
public sealed class Tree : MapPiece
{
    protected override void AddShapes(SceneObject place) => Post(place, 0.32f, 3);

    protected override void Draw(MeshBuilder mesh)
    {
        var look = (uint)Variant;
        mesh.Color = Color.Hex(0x7E5437);
        mesh.Fade = new(0, 1.2f, 0.72f);
        mesh.Turned(Vector3.Zero, [new(0, 0), new(0.42f, 0), new(0.27f, 0.35f), new(0.20f, 1.1f), new(0.17f, 2.1f), new(0, 2.3f)], 8);
        mesh.Rod(new(0.05f, 1.5f, 0), new(0.65f, 2.3f, 0.2f), 0.09f, 0.05f, 6);

        mesh.Color = (look % 5) switch
        {
            0 => Color.Hex(0x6FA844),
            1 => Color.Hex(0x8DB548),
            2 => Color.Hex(0x568F45),
            3 => Color.Hex(0xE0A03C),
            _ => Color.Hex(0xD9704A),
        };
        mesh.Surface = new(Sway: 255);
        mesh.Fade = new(1.6f, 4.4f, 0.66f);
        Foliage.Clump(mesh, new(0, 2.75f, 0), new(1.45f, 1.05f, 1.40f), look);
        Foliage.Clump(mesh, new(0.62f, 3.25f, 0.35f), new(0.95f, 0.80f, 0.95f), look + 10);
        Foliage.Clump(mesh, new(-0.60f, 3.15f, -0.30f), new(0.98f, 0.82f, 0.95f), look + 20);
        Foliage.Clump(mesh, new(0.02f, 3.80f, -0.05f), new(0.82f, 0.72f, 0.82f), look + 30);
    }
}
