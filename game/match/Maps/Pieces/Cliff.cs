namespace Borvane.Game.Match.Maps;

/// <summary>A wall of rock, twice as high as a house: here the map ends.</summary>
public sealed class Cliff : MapLine
{
    protected override float Stretch => 4;

    protected override float Thickness => 3.4f;

    protected override float Height => 5;

    protected override int Looks => 5;

    protected override void Draw(MeshBuilder mesh, uint look)
    {
        mesh.Fade = new(0, 5, 0.62f);
        for (var i = 0u; i < 4; i++)
        {
            var x = -1.5f + i * 1.0f;
            var top = 4.1f + 1.5f * MeshBuilder.Noise(look + 70, i);
            mesh.Color = Color.Lerp(Color.Hex(0x8F8884), Color.Hex(0xB0A596), MeshBuilder.Noise(look + 71, i));
            mesh.Blob(new(x, top * 0.38f, 0.3f * MeshBuilder.Noise(look + 72, i)), new(1.25f, top * 0.62f, 1.75f), 0.16f, 0.95f, 1, look * 13 + i);
        }

        mesh.Color = Color.Hex(0xA39A8E);
        mesh.Blob(new(-0.9f, 0.5f, -1.5f), new(0.9f, 0.8f, 0.7f), 0.2f, 0.95f, 1, look + 90);
        mesh.Blob(new(1.2f, 0.3f, -1.6f), new(0.6f, 0.5f, 0.6f), 0.2f, 0.95f, 1, look + 91);
        mesh.Fade = Fade.None;
        mesh.Color = Color.Hex(0x7FA34E);
        mesh.Blob(new(0.2f, 4.6f, 0.5f), new(2.2f, 0.5f, 1.3f), 0.15f, 0.5f, 1, look + 92);
    }
}
