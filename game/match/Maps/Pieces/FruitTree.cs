namespace Borvane.Game.Match.Maps;

/// <summary>A small fruit tree for orchards. The camera can see over it, so players can fight between the rows.</summary>
public sealed class FruitTree : MapPiece
{
    protected override void AddShapes(SceneObject place) => Post(place, 0.28f, 2);

    protected override void Draw(MeshBuilder mesh)
    {
        var look = (uint)Variant;
        mesh.Color = Color.Hex(0x8A6244);
        mesh.Fade = new(0, 1, 0.72f);
        mesh.Turned(Vector3.Zero, [new(0, 0), new(0.28f, 0), new(0.18f, 0.25f), new(0.14f, 0.9f), new(0, 1.3f)], 7);
        mesh.Rod(new(0, 0.8f, 0), new(0.45f, 1.45f, 0.1f), 0.07f, 0.04f, 6);
        mesh.Rod(new(0, 0.8f, 0), new(-0.40f, 1.45f, -0.15f), 0.07f, 0.04f, 6);

        mesh.Surface = new(Sway: 220);
        mesh.Fade = new(1, 2.8f, 0.66f);
        mesh.Color = Color.Lerp(Color.Hex(0x5F9A44), Color.Hex(0x86AC4E), MeshBuilder.Noise(look, 1));
        Foliage.Clump(mesh, new(0, 1.85f, 0), new(1.12f, 0.78f, 1.08f), look + 40);
        Foliage.Clump(mesh, new(0.35f, 2.25f, 0.2f), new(0.70f, 0.58f, 0.70f), look + 50);
        mesh.Fade = Fade.None;
        mesh.Color = look % 3 == 2 ? Color.Hex(0xF2B33D) : Color.Hex(0xD8402F);
        for (var fruit = 0u; fruit < 16; fruit++)
        {
            var (sin, cos) = MathF.SinCos(fruit * 2.4f);
            var height = MeshBuilder.Noise(look + 7, fruit) - 0.25f;
            var reach = MathF.Sqrt(1 - height * height) * 1.08f;
            mesh.Blob(new(cos * reach, 1.85f + height * 0.85f, sin * reach), new(0.10f), 0, 0, 0);
        }
    }
}
