namespace Borvane.Game.Match.Maps;

/// <summary>A barrel; the second look lies on its side.</summary>
public sealed class Barrel : MapPiece
{
    private static readonly Vector2[] Outline =
    [
        new(0, 0), new(0.36f, 0), new(0.45f, 0.30f), new(0.47f, 0.52f), new(0.45f, 0.74f),
        new(0.36f, 1.04f), new(0.31f, 1.04f), new(0.30f, 0.98f), new(0, 0.98f),
    ];

    protected override void AddShapes(SceneObject place)
    {
        if (Variant == 1)
            Block(place, 0, 0, 0.9f, 0.9f, 1.04f);
        else
            Post(place, 0.46f, 1.04f);
    }

    protected override void Draw(MeshBuilder mesh)
    {
        if (Variant == 1)
            mesh.Transform = Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateTranslation(0, 0.46f, -0.52f);

        mesh.Fade = new(0, 0.7f, 0.72f);
        mesh.Color = Color.Hex(0xA8713F);
        mesh.Turned(Vector3.Zero, Outline, 14);
        mesh.Color = Color.Hex(0x4C5361);
        mesh.Surface = new(Gloss: 200);
        foreach (var height in (ReadOnlySpan<float>)[0.20f, 0.78f])
            mesh.Turned(new(0, height, 0), [new(0.44f, 0), new(0.475f, 0.01f), new(0.475f, 0.09f), new(0.44f, 0.10f)], 14);
    }
}
