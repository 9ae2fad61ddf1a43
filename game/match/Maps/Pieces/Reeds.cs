namespace Borvane.Game.Match.Maps;

/// <summary>Reeds at the water's edge.</summary>
public sealed class Reeds : MapPiece
{
    protected override void Draw(MeshBuilder mesh)
    {
        for (var reed = 0u; reed < 14; reed++)
        {
            var foot = new Vector3((MeshBuilder.Noise(81, reed) - 0.5f) * 1.8f, 0, (MeshBuilder.Noise(82, reed) - 0.5f) * 0.8f);
            var tip = foot + new Vector3((MeshBuilder.Noise(83, reed) - 0.5f) * 0.4f, 0.9f + 0.6f * MeshBuilder.Noise(84, reed), 0.05f);
            mesh.Surface = new(Sway: 200);
            mesh.Color = Color.Lerp(Color.Hex(0x6E9A48), Color.Hex(0xA8B45C), MeshBuilder.Noise(85, reed));
            mesh.Rod(foot, tip, 0.035f, 0.015f, 4);
            if (reed % 3 != 0)
                continue;

            mesh.Color = Color.Hex(0x7A4E2E);
            mesh.Rod(tip, tip + new Vector3(0, 0.2f, 0), 0.05f, sides: 5);
        }
    }
}
