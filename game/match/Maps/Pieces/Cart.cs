namespace Borvane.Game.Match.Maps;

/// <summary>A two-wheeled cart, its shafts on the ground: loaded with sacks, or with hay.</summary>
public sealed class Cart : MapPiece
{
    protected override void AddShapes(SceneObject place) => Block(place, 0, 0.1f, 1.7f, 1.4f, 2.5f);

    protected override void Draw(MeshBuilder mesh)
    {
        mesh.Fade = new(0, 1, 0.7f);
        mesh.Color = Color.Hex(0xA9743F);
        mesh.Box(new(0, 0.72f, 0.1f), new(1.35f, 0.12f, 2.4f), 0.03f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            mesh.Color = Color.Hex(0xB98650);
            mesh.Box(new(side * 0.66f, 0.98f, 0.1f), new(0.08f, 0.42f, 2.4f), 0.02f);
            mesh.Color = Color.Hex(0x85592F);
            mesh.Rod(new(side * 0.5f, 0.68f, -0.9f), new(side * 0.42f, 0.10f, -2.4f), 0.06f);
            DrawWheel(mesh, side * 0.84f);
        }

        mesh.Color = Color.Hex(0x94652F);
        mesh.Box(new(0, 0.98f, 1.28f), new(1.35f, 0.42f, 0.08f), 0.02f);
        if (Variant % 2 == 0)
        {
            mesh.Color = Color.Hex(0xE3BE5A);
            mesh.Blob(new(0, 1.08f, 0.1f), new(0.78f, 0.52f, 1.25f), 0.14f, 0.7f, 2, 5);
            return;
        }

        for (var sack = 0u; sack < 4; sack++)
        {
            mesh.Color = Color.Hex(0xD8C39C).Shade(0.9f + 0.15f * MeshBuilder.Noise(3, sack));
            mesh.Cushion(new(sack % 2 == 0 ? -0.32f : 0.32f, 1.02f, -0.45f + sack / 2 * 0.95f), new(0.58f, 0.5f, 0.82f), 0.2f);
        }
    }

    private static void DrawWheel(MeshBuilder mesh, float x)
    {
        mesh.Color = Color.Hex(0x6F4A2C);
        mesh.Transform = Matrix4x4.CreateRotationZ(MathF.PI / 2) * Matrix4x4.CreateTranslation(x + 0.05f, 0.55f, 0.15f);
        mesh.Turned(Vector3.Zero, [new(0.42f, 0), new(0.55f, 0), new(0.55f, 0.1f), new(0.42f, 0.1f), new(0.42f, 0)], 14);
        mesh.Cylinder(new(0, -0.03f, 0), 0.16f, 0.11f, sides: 8);
        for (var spoke = 0; spoke < 3; spoke++)
        {
            var (sin, cos) = MathF.SinCos(spoke * MathF.PI / 3);
            mesh.Rod(new(cos * 0.46f, 0.05f, sin * 0.46f), new(-cos * 0.46f, 0.05f, -sin * 0.46f), 0.035f, sides: 5);
        }

        mesh.Transform = Matrix4x4.Identity;
    }
}
