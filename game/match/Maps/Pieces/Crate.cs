namespace Borvane.Game.Match.Maps;

/// <summary>A wooden crate, a little over a metre on each side. The second look has a smaller one on top.</summary>
public sealed class Crate : MapPiece
{
    private static readonly Color Wood = Color.Hex(0xB98650);
    private static readonly Color Frame = Color.Hex(0x85592F);

    protected override void AddShapes(SceneObject place) => Block(place, 0, 0, 1.14f, Variant == 1 ? 2 : 1.1f, 1.14f);

    protected override void Draw(MeshBuilder mesh)
    {
        mesh.Fade = new(0, 0.7f, 0.72f);
        DrawCrate(mesh);
        if (Variant != 1)
            return;

        mesh.Transform = Matrix4x4.CreateScale(0.8f) * Matrix4x4.CreateRotationY(0.35f) * Matrix4x4.CreateTranslation(0.05f, 1.12f, 0);
        DrawCrate(mesh);
    }

    private static void DrawCrate(MeshBuilder mesh)
    {
        for (var plank = -1; plank <= 1; plank++)
        {
            mesh.Color = Wood.Shade(plank == 0 ? 1 : 0.93f);
            mesh.Box(new(0, 0.55f + plank * 0.34f, 0), new(1.06f, 0.33f, 1.06f), 0.025f);
        }

        mesh.Color = Frame;
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(-1, -1), (-1, 1), (1, -1), (1, 1)])
            mesh.Box(new(x * 0.50f, 0.56f, z * 0.50f), new(0.16f, 1.14f, 0.16f), 0.03f);

        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            mesh.Box(new(0, 1.09f, side * 0.50f), new(1.0f, 0.10f, 0.15f), 0.03f);
            mesh.Box(new(side * 0.50f, 1.09f, 0), new(0.15f, 0.10f, 1.0f), 0.03f);
        }

        var outer = mesh.Transform;
        mesh.Transform = Matrix4x4.CreateRotationY(MathF.PI / 4) * Matrix4x4.CreateTranslation(0, 1.07f, 0) * outer;
        mesh.Box(Vector3.Zero, new(1.30f, 0.07f, 0.14f), 0.02f);
        mesh.Transform = outer;
    }
}
