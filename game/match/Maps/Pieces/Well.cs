namespace Borvane.Game.Match.Maps;

public sealed class Well : MapPiece
{
    private static readonly Vector2[] Outline =
    [
        new(0, 0), new(1.08f, 0), new(1.02f, 0.72f), new(1.12f, 0.76f),
        new(1.12f, 0.90f), new(0.78f, 0.90f), new(0.78f, 0.55f), new(0, 0.55f),
    ];

    protected override void AddShapes(SceneObject place) => Post(place, 1.1f, 1.2f);

    protected override void Draw(MeshBuilder mesh)
    {
        mesh.Color = Color.Hex(0xA79F95);
        mesh.Fade = new(0, 0.7f, 0.72f);
        mesh.Turned(Vector3.Zero, Outline, 12);
        mesh.Fade = Fade.None;
        mesh.Color = Color.Hex(0x3C8FB5);
        mesh.Surface = new(Gloss: 255);
        mesh.Cylinder(new(0, 0.50f, 0), 0.08f, 0.78f);
        mesh.Color = Color.Hex(0x85592F);
        mesh.Surface = default;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            mesh.Box(new(side * 0.92f, 1.45f, 0), new(0.16f, 1.5f, 0.16f));

        mesh.Rod(new(-0.92f, 1.75f, 0), new(0.92f, 1.75f, 0), 0.07f);
        mesh.Color = Color.Hex(0xC85C40);
        mesh.Roof(new(0, 2.10f, 0), new(2.5f, 1.9f), 0.75f, 0.42f);
    }
}
