namespace Borvane.Game.Match.Maps;

/// <summary>A boulder with moss on it: cover from all sides.</summary>
public sealed class Rock : MapPiece
{
    protected override void AddShapes(SceneObject place)
    {
        Block(place, 0, 0, 1.7f, 1.15f, 1.3f);
        Post(place, 0.35f, 0.5f, 0.85f, 0.45f);
    }

    protected override void Draw(MeshBuilder mesh)
    {
        var look = (uint)Variant;
        mesh.Color = Color.Hex(0x9D9A98);
        mesh.Fade = new(-0.1f, 0.9f, 0.62f);
        mesh.Blob(new(0, 0.42f, 0), new(1.05f, 0.85f, 0.85f), 0.17f, 0.92f, 1, look + 3);
        mesh.Blob(new(0.85f, 0.16f, 0.45f), new(0.42f, 0.34f, 0.40f), 0.2f, 0.92f, 0, look + 4);
        mesh.Color = Color.Hex(0x7FA34E);
        mesh.Blob(new(-0.20f, 1.08f, 0.02f), new(0.55f, 0.16f, 0.46f), 0.15f, 0.4f, 1, look + 5);
    }
}
