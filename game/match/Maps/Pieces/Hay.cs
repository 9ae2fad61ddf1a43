namespace Borvane.Game.Match.Maps;

/// <summary>A round bale of hay.</summary>
public sealed class Hay : MapPiece
{
    protected override void AddShapes(SceneObject place) => Block(place, 0, 0, 1.15f, 1.2f, 1.25f);

    protected override void Draw(MeshBuilder mesh)
    {
        mesh.Fade = new(0, 0.7f, 0.72f);
        mesh.Color = Color.Hex(0xE3BE5A);
        mesh.Transform = Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateTranslation(0, 0.62f, 0);
        mesh.Turned(new(0, -0.60f, 0), [new(0, 0), new(0.50f, 0), new(0.62f, 0.10f), new(0.62f, 1.10f), new(0.50f, 1.20f), new(0, 1.20f)], 14);
        mesh.Color = Color.Hex(0xB98B39);
        foreach (var band in (ReadOnlySpan<float>)[-0.28f, 0.24f])
            mesh.Turned(new(0, band, 0), [new(0.60f, 0), new(0.64f, 0.01f), new(0.64f, 0.05f), new(0.60f, 0.06f)], 14);
    }
}
