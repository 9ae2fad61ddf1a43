namespace Borvane.Game.Match.Maps;

/// <summary>A patch of flowers that characters can run through.</summary>
public sealed class Flowers : MapPiece
{
    private static readonly Color[] Petals = [Color.Hex(0xF07FA0), Color.Hex(0xFFD34D), Color.Hex(0x9C86E8), Color.Hex(0xFFF4E0), Color.Hex(0xE8604C)];

    protected override bool CastsShadow => false;

    protected override void Draw(MeshBuilder mesh)
    {
        var look = (uint)Variant;
        mesh.Surface = new(Sway: 160);
        for (var i = 0u; i < 26; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var place = new Vector3(cos, 0, sin) * (1.1f * MathF.Sqrt((i + 0.5f) / 26)) * (0.8f + 0.4f * MeshBuilder.Noise(look, i));
            var height = 0.22f + 0.16f * MeshBuilder.Noise(look + 1, i);
            mesh.Color = Color.Hex(0x5F9A44).Shade(0.85f + 0.3f * MeshBuilder.Noise(look + 2, i));
            mesh.Blob(place + new Vector3(0, height * 0.4f, 0), new(0.17f, height * 0.5f, 0.17f), 0.2f, 0.6f, 0, i);
            mesh.Color = Petals[(Variant + (int)(MeshBuilder.Noise(look + 3, i) * 1.6f)) % Petals.Length];
            mesh.Blob(place + new Vector3(0, height, 0), new(0.11f, 0.07f, 0.11f), 0, 0.2f, 0, i);
        }
    }
}
