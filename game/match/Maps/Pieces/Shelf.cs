namespace Borvane.Game.Match.Maps;

/// <summary>A shelf full of jars and books, its back to the north.</summary>
public sealed class Shelf : MapPiece
{
    protected override bool CastsShadow => false;

    protected override void AddShapes(SceneObject place) => Block(place, 0, 0, 1.8f, 1.7f, 0.45f);

    protected override void Draw(MeshBuilder mesh)
    {
        mesh.Color = Color.Hex(0x7A5235);
        mesh.Fade = new(0, 1, 0.7f);
        mesh.Box(new(0, 0.85f, 0.19f), new(1.8f, 1.7f, 0.06f), 0.02f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            mesh.Box(new(side * 0.87f, 0.85f, 0), new(0.08f, 1.7f, 0.44f), 0.02f);

        for (var board = 0u; board < 4; board++)
        {
            mesh.Color = Color.Hex(0x9C6C40);
            mesh.Box(new(0, 0.1f + board * 0.52f, 0), new(1.7f, 0.07f, 0.42f), 0.02f);
            for (var thing = 0u; thing < 7; thing++)
            {
                var tone = MeshBuilder.Noise(board + 40, thing);
                mesh.Color = tone < 0.3f ? Color.Hex(0xC85C40) : tone < 0.6f ? Color.Hex(0x3D8A9C) : tone < 0.8f ? Color.Hex(0xE0B24A) : Color.Hex(0xEFE6D2);
                var height = 0.2f + 0.14f * MeshBuilder.Noise(board + 50, thing);
                mesh.Box(new(-0.7f + thing * 0.23f, 0.14f + board * 0.52f + height / 2, -0.02f), new(0.15f, height, 0.26f), 0.03f);
            }
        }
    }
}
