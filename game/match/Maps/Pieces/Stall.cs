namespace Borvane.Game.Match.Maps;

/// <summary>A market stall under a striped cloth, with fruit, bread or pots on its table.</summary>
public sealed class Stall : MapPiece
{
    private static readonly Color[] Cloths = [Color.Hex(0xD8503C), Color.Hex(0x2F86B0), Color.Hex(0xE0A02E), Color.Hex(0x5E9A4B)];
    private static readonly Color[] Goods = [Color.Hex(0xE0452F), Color.Hex(0xF0B23C), Color.Hex(0x7DB547), Color.Hex(0xC98A4B)];

    protected override void AddShapes(SceneObject place) => Block(place, 0, 0, 3, 1.1f, 1.3f);

    protected override void Draw(MeshBuilder mesh)
    {
        mesh.Color = Color.Hex(0x9C6C40);
        mesh.Fade = new(0, 1, 0.7f);
        mesh.Box(new(0, 0.45f, -0.05f), new(2.8f, 0.9f, 1.0f), 0.03f);
        mesh.Color = Color.Hex(0xC08F58);
        mesh.Box(new(0, 0.94f, -0.05f), new(3.0f, 0.10f, 1.25f), 0.03f);
        mesh.Color = Color.Hex(0x7A5235);
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(-1, -1), (-1, 1), (1, -1), (1, 1)])
            mesh.Box(new(x * 1.42f, z < 0 ? 0.95f : 1.15f, z * 0.62f), new(0.10f, z < 0 ? 1.9f : 2.3f, 0.10f), 0.02f);

        mesh.Fade = Fade.None;
        for (var heap = 0u; heap < 3; heap++)
        {
            mesh.Color = Color.Hex(0x8A5E36);
            mesh.Box(new(-0.92f + heap * 0.92f, 1.04f, -0.1f), new(0.80f, 0.14f, 0.86f), 0.02f);
            mesh.Color = Goods[(Variant + (int)heap) % Goods.Length];
            for (var piece = 0u; piece < 9; piece++)
            {
                var height = piece == 4 ? 1.26f : 1.16f;
                mesh.Blob(new(-1.16f + heap * 0.92f + piece % 3 * 0.24f, height, -0.36f + piece / 3 * 0.26f), new(0.14f, 0.13f, 0.14f), 0, 0.1f, 0, piece);
            }
        }

        // The cloth falls towards the customers and ends in a scalloped edge.
        const int stripes = 8;
        for (var stripe = 0; stripe < stripes; stripe++)
        {
            var width = 3.3f / stripes;
            var x = -1.65f + (stripe + 0.5f) * width;
            mesh.Color = stripe % 2 == 0 ? Cloths[Variant % Cloths.Length] : Color.Hex(0xF4EBDA);
            mesh.Transform = Matrix4x4.CreateRotationX(-0.27f) * Matrix4x4.CreateTranslation(x, 2.12f, 0);
            mesh.Box(Vector3.Zero, new(width, 0.06f, 1.75f), 0.01f);
            mesh.Transform = Matrix4x4.CreateTranslation(x, 1.80f, -0.86f);
            mesh.Box(Vector3.Zero, new(width * 0.94f, 0.26f, 0.05f), 0.02f);
        }

        mesh.Transform = Matrix4x4.Identity;
    }
}
