namespace Borvane.Game.Match.Maps;

/// <summary>The tower of a chapel, its bell in an open storey under a pointed roof.</summary>
public sealed class BellTower : MapPiece
{
    protected override void AddShapes(SceneObject place) => Block(place, 0, 0, 3.6f, 8, 3.6f);

    protected override void Draw(MeshBuilder mesh)
    {
        mesh.Color = Color.Hex(0xD9CDB8);
        mesh.Fade = new(0, 3.5f, 0.7f);
        mesh.Box(new(0, 2.9f, 0), new(3.3f, 5.8f, 3.3f), 0.05f);
        for (var row = 0u; row < 7; row++)
        {
            for (var corner = 0; corner < 4; corner++)
            {
                mesh.Color = Color.Hex(0xA39A8C).Shade(0.9f + 0.2f * MeshBuilder.Noise(row, (uint)corner));
                var size = row % 2 == 0 ? new Vector3(0.9f, 0.8f, 0.6f) : new Vector3(0.6f, 0.8f, 0.9f);
                mesh.Box(new((corner % 2 * 2 - 1) * (1.76f - size.X / 2), 0.42f + row * 0.82f, (corner / 2 * 2 - 1) * (1.76f - size.Z / 2)), size, 0.05f);
            }
        }

        mesh.Fade = Fade.None;
        mesh.Color = Color.Hex(0xB5AA98);
        mesh.Box(new(0, 5.95f, 0), new(3.8f, 0.3f, 3.8f), 0.08f);
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(-1, -1), (-1, 1), (1, -1), (1, 1)])
            mesh.Box(new(x * 1.4f, 6.9f, z * 1.4f), new(0.55f, 1.7f, 0.55f), 0.05f);

        mesh.Color = Color.Hex(0xE0AE3E);
        mesh.Surface = new(Gloss: 255);
        mesh.Turned(new(0, 6.35f, 0), [new(0, 0), new(0.72f, 0), new(0.62f, 0.18f), new(0.44f, 0.6f), new(0.36f, 0.95f), new(0, 1.1f)], 12);
        mesh.Surface = default;
        mesh.Color = Color.Hex(0x3D7F96);
        mesh.Box(new(0, 7.8f, 0), new(4.0f, 0.24f, 4.0f), 0.08f);
        mesh.Transform = Matrix4x4.CreateRotationY(MathF.PI / 4);
        mesh.Cone(new(0, 7.9f, 0), 3.6f, 2.7f, 4, 0.1f);
        mesh.Transform = Matrix4x4.Identity;
        mesh.Color = Color.Hex(0xE0AE3E);
        mesh.Surface = new(Gloss: 255);
        mesh.Rod(new(0, 11.3f, 0), new(0, 12.3f, 0), 0.07f);
        mesh.Rod(new(-0.32f, 11.95f, 0), new(0.32f, 11.95f, 0), 0.07f);
        mesh.Surface = default;

        // A rose window, and a door that stays shut.
        mesh.Color = Color.Hex(0xFFD98A);
        mesh.Surface = new(Glow: 70, Gloss: 255);
        mesh.Transform = Matrix4x4.CreateRotationX(-MathF.PI / 2) * Matrix4x4.CreateTranslation(0, 4.1f, -1.6f);
        mesh.Cylinder(Vector3.Zero, 0.14f, 0.72f, sides: 12);
        mesh.Color = Color.Hex(0x6F4A31);
        mesh.Surface = default;
        mesh.Transform = Matrix4x4.Identity;
        mesh.Box(new(0, 1.1f, -1.66f), new(1.3f, 2.2f, 0.16f));
    }
}
