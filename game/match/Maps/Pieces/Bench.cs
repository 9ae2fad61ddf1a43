namespace Borvane.Game.Match.Maps;

public sealed class Bench : MapPiece
{
    protected override void AddShapes(SceneObject place) => Block(place, 0, 0, 1.9f, 0.6f, 0.5f);

    protected override void Draw(MeshBuilder mesh)
    {
        mesh.Color = Color.Hex(0x9A9188);
        mesh.Fade = new(0, 0.5f, 0.7f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            mesh.Box(new(side * 0.7f, 0.2f, 0), new(0.22f, 0.4f, 0.46f), 0.04f);

        mesh.Color = Color.Hex(0xB07C48);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            mesh.Box(new(0, 0.44f, side * 0.13f), new(1.9f, 0.09f, 0.23f), 0.03f);
    }
}
