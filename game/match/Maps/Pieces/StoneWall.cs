namespace Borvane.Game.Match.Maps;

/// <summary>A wall of field stones, chest-high.</summary>
public sealed class StoneWall : MapLine
{
    protected override float Stretch => 2;

    protected override float Thickness => 0.6f;

    protected override float Height => 1.1f;

    protected override int Looks => 3;

    protected override void Draw(MeshBuilder mesh, uint look)
    {
        mesh.Fade = new(0, 1.0f, 0.62f);
        for (var stone = 0u; stone < 12; stone++)
        {
            var row = stone / 4;
            var column = stone % 4;
            mesh.Color = Color.Lerp(Color.Hex(0x918B86), Color.Hex(0xBDB2A2), MeshBuilder.Noise(5 + look, stone));
            var offset = row % 2 * 0.22f - 0.11f;
            mesh.Box(new(-0.76f + column * 0.5f + offset, 0.17f + row * 0.33f, 0), new(0.49f, 0.33f, 0.56f - 0.05f * MeshBuilder.Noise(6, stone)), 0.06f);
        }

        for (var cap = 0u; cap < 3; cap++)
        {
            mesh.Color = Color.Hex(0xCFC5B4).Shade(0.9f + 0.15f * MeshBuilder.Noise(look + 8, cap));
            mesh.Box(new(-0.67f + cap * 0.67f, 1.05f, 0), new(0.68f, 0.14f, 0.66f), 0.05f);
        }
    }
}
