namespace Borvane.Game.Match.Maps;

/// <summary>A tree stump with an axe in it.</summary>
public sealed class Stump : MapPiece
{
    protected override void AddShapes(SceneObject place) => Post(place, 0.5f, 0.7f);

    protected override void Draw(MeshBuilder mesh)
    {
        mesh.Color = Color.Hex(0x7E5437);
        mesh.Fade = new(0, 0.5f, 0.7f);
        mesh.Turned(Vector3.Zero, [new(0, 0), new(0.72f, 0), new(0.50f, 0.20f), new(0.46f, 0.58f), new(0, 0.58f)], 9);
        mesh.Color = Color.Hex(0xE0B982);
        mesh.Cylinder(new(0, 0.57f, 0), 0.03f, 0.41f, sides: 9, bevel: 0.01f);
        mesh.Color = Color.Hex(0xC99A62);
        mesh.Cylinder(new(0, 0.58f, 0), 0.03f, 0.22f, sides: 9, bevel: 0.01f);
        mesh.Color = Color.Hex(0x9C6C40);
        mesh.Rod(new(0.1f, 0.62f, 0), new(0.55f, 1.1f, 0.2f), 0.035f);
        mesh.Color = Color.Hex(0x8B93A3);
        mesh.Surface = new(Gloss: 220);
        mesh.Box(new(0.1f, 0.68f, 0), new(0.08f, 0.26f, 0.22f), 0.03f);
    }
}
