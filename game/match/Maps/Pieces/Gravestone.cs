namespace Borvane.Game.Match.Maps;

/// <summary>A gravestone: a slab, or a cross.</summary>
public sealed class Gravestone : MapPiece
{
    protected override void AddShapes(SceneObject place) => Block(place, 0, 0, 0.8f, 1.1f, 0.35f);

    protected override void Draw(MeshBuilder mesh)
    {
        mesh.Color = Color.Hex(0xA9A49C);
        mesh.Fade = new(0, 0.9f, 0.62f);
        mesh.Box(new(0, 0.07f, 0), new(0.95f, 0.16f, 0.5f), 0.04f);
        if (Variant % 2 == 0)
        {
            mesh.Cushion(new(0, 0.6f, 0), new(0.72f, 1.0f, 0.24f), 0.1f);
        }
        else
        {
            mesh.Box(new(0, 0.7f, 0), new(0.22f, 1.25f, 0.2f), 0.05f);
            mesh.Box(new(0, 0.92f, 0), new(0.76f, 0.22f, 0.2f), 0.05f);
        }

        mesh.Color = Color.Hex(0x5F9A44);
        mesh.Surface = new(Sway: 120);
        mesh.Blob(new(0.3f, 0.1f, -0.25f), new(0.24f, 0.16f, 0.2f), 0.2f, 0.5f, 0, (uint)Variant);
        mesh.Color = Color.Hex(0xF2D3E0);
        mesh.Blob(new(0.34f, 0.26f, -0.28f), new(0.09f), 0, 0, 0);
    }
}
