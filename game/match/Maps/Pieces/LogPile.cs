namespace Borvane.Game.Match.Maps;

/// <summary>Logs stacked between posts, chest-high.</summary>
public sealed class LogPile : MapPiece
{
    protected override void AddShapes(SceneObject place) => Block(place, 0, 0, 2.6f, 1.15f, 1.2f);

    protected override void Draw(MeshBuilder mesh)
    {
        mesh.Fade = new(0, 1, 0.66f);
        var log = 0u;
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 6 - row % 2; column++, log++)
            {
                var center = new Vector3(-1.0f + column * 0.4f + row % 2 * 0.2f, 0.2f + row * 0.35f, 0);
                mesh.Color = Color.Hex(0x7E5437).Shade(0.85f + 0.3f * MeshBuilder.Noise(21, log));
                mesh.Transform = Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateTranslation(center);
                mesh.Cylinder(new(0, -0.56f, 0), 1.12f, 0.2f, sides: 8, bevel: 0.02f);
                mesh.Color = Color.Hex(0xE0B982);
                mesh.Cylinder(new(0, -0.575f, 0), 1.15f, 0.14f, sides: 8, bevel: 0.01f);
            }
        }

        mesh.Transform = Matrix4x4.Identity;
        mesh.Color = Color.Hex(0x6B472F);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            mesh.Box(new(side * 1.26f, 0.65f, 0), new(0.12f, 1.3f, 0.12f));
    }
}
