namespace Borvane.Game.Match.Maps;

public sealed class Lantern : MapPiece
{
    protected override void AddShapes(SceneObject place) => Post(place, 0.16f, 2.4f);

    protected override void Draw(MeshBuilder mesh)
    {
        mesh.Color = Color.Hex(0x4C5361);
        mesh.Fade = new(0, 0.7f, 0.72f);
        mesh.Turned(Vector3.Zero, [new(0, 0), new(0.20f, 0), new(0.16f, 0.16f), new(0.06f, 0.26f), new(0.05f, 2.2f), new(0, 2.2f)], 8);
        mesh.Box(new(0, 2.62f, 0), new(0.40f, 0.07f, 0.40f));
        mesh.Cone(new(0, 2.64f, 0), 0.20f, 0.26f, 4);
        mesh.Color = Color.Hex(0xFFC768);
        mesh.Surface = new(Glow: 230);
        mesh.Box(new(0, 2.40f, 0), new(0.24f, 0.36f, 0.24f), 0.04f);
    }
}
