namespace Borvane.Game.Match.Maps;

/// <summary>
/// A clipped hedge, higher than a character: it blocks sight, movement and shots. The second look is chest-high.
/// </summary>
public sealed class Hedge : MapLine
{
    private bool IsLow => Variant == 1;

    protected override float Stretch => 1.5f;

    protected override float Thickness => IsLow ? 0.8f : 0.9f;

    protected override float Height => IsLow ? 1.05f : 1.9f;

    protected override int Looks => 4;

    protected override void Draw(MeshBuilder mesh, uint look)
    {
        mesh.Surface = new(Sway: 90);
        mesh.Fade = new(0, Height, 0.58f);
        for (var i = 0u; i < (IsLow ? 3 : 5); i++)
        {
            mesh.Color = Color.Lerp(Color.Hex(0x3F7D45), Color.Hex(0x639F49), MeshBuilder.Noise(look + 60, i));
            var center = new Vector3(-0.55f + i % 3 * 0.55f, i < 3 ? 0.56f : 1.30f, (MeshBuilder.Noise(look, i) - 0.5f) * 0.12f);
            Foliage.Clump(mesh, center + new Vector3(i < 3 ? 0 : 0.28f, 0, 0), new(0.56f, i < 3 ? 0.60f : 0.66f, IsLow ? 0.46f : 0.52f), look * 11 + i);
        }
    }
}
