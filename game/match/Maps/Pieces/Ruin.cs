namespace Borvane.Game.Match.Maps;

/// <summary>The rest of a thick old wall: taller than a character at one end, knee-high at the other.</summary>
public sealed class Ruin : MapPiece
{
    protected override void AddShapes(SceneObject place)
    {
        Block(place, -0.9f, 0, 2.2f, 2, 0.9f);
        Block(place, 1.1f, 0, 1.8f, 1, 0.9f);
    }

    protected override void Draw(MeshBuilder mesh)
    {
        mesh.Fade = new(0, 1.8f, 0.62f);
        for (var column = 0u; column < 6; column++)
        {
            var rows = 5 - column * 0.75f;
            for (var row = 0u; row < rows; row++)
            {
                var tone = MeshBuilder.Noise(33 + (uint)Variant, column * 10 + row);
                mesh.Color = Color.Lerp(Color.Hex(0xA39A8C), Color.Hex(0xC9BEAA), tone);
                var shift = row % 2 * 0.18f - 0.09f;
                mesh.Box(new(-1.66f + column * 0.66f + shift, 0.21f + row * 0.41f, 0), new(0.64f, 0.41f, 0.86f - 0.1f * tone), 0.06f);
            }
        }

        mesh.Fade = Fade.None;
        mesh.Color = Color.Hex(0x6E9A48);
        mesh.Blob(new(-1.2f, 2.08f, 0), new(0.6f, 0.14f, 0.42f), 0.2f, 0.5f, 1, 4);
        mesh.Color = Color.Hex(0xAFA593);
        mesh.Box(new(1.9f, 0.16f, -0.5f), new(0.5f, 0.32f, 0.4f), 0.06f);
    }
}
