namespace Borvane.Game.Match.Maps;

public sealed class Bed : MapPiece
{
    private static readonly Color[] Blankets = [Color.Hex(0xC8503E), Color.Hex(0x3F86A8), Color.Hex(0x6E9A4B)];

    protected override bool CastsShadow => false;

    protected override void AddShapes(SceneObject place) => Block(place, 0, 0, 1.1f, 0.7f, 2);

    protected override void Draw(MeshBuilder mesh)
    {
        mesh.Color = Color.Hex(0x85592F);
        mesh.Fade = new(0, 0.6f, 0.66f);
        mesh.Box(new(0, 0.25f, 0), new(1.1f, 0.26f, 2.0f), 0.03f);
        mesh.Box(new(0, 0.48f, 0.98f), new(1.14f, 0.96f, 0.10f), 0.03f);
        mesh.Color = Color.Hex(0xF1E9D8);
        mesh.Cushion(new(0, 0.44f, 0), new(1.0f, 0.2f, 1.86f), 0.08f);
        mesh.Cushion(new(0, 0.58f, 0.66f), new(0.72f, 0.16f, 0.40f), 0.07f);
        mesh.Color = Blankets[Variant % Blankets.Length];
        mesh.Cushion(new(0, 0.49f, -0.32f), new(1.08f, 0.2f, 1.3f), 0.08f);
    }
}
