namespace Borvane.Game.Match.Maps;

public sealed class Signpost : MapPiece
{
    protected override void AddShapes(SceneObject place) => Post(place, 0.14f, 2);

    protected override void Draw(MeshBuilder mesh)
    {
        mesh.Color = Color.Hex(0x7A5235);
        mesh.Fade = new(0, 0.8f, 0.7f);
        mesh.Box(new(0, 1.1f, 0), new(0.16f, 2.2f, 0.16f));
        for (var board = 0; board < 3; board++)
        {
            mesh.Transform = Matrix4x4.CreateRotationY(board * 2.1f + 0.4f) * Matrix4x4.CreateTranslation(0, 1.95f - board * 0.34f, 0);
            mesh.Color = Color.Hex(0xC99A5C).Shade(1 - board * 0.06f);
            mesh.Extruded([new(-0.15f, -0.11f), new(0.75f, -0.11f), new(0.98f, 0), new(0.75f, 0.11f), new(-0.15f, 0.11f)], 0, 0.24f);
        }

        mesh.Transform = Matrix4x4.Identity;
    }
}
