using Borvane.Engine;

namespace Borvane.Client.Scenery;

/// <summary>What people left lying about: crates, barrels, fences, a well.</summary>
public static class Goods
{
    private static readonly Color Wood = Color.Hex(0xB98650);
    private static readonly Color DarkWood = Color.Hex(0x85592F);
    private static readonly Color Iron = Color.Hex(0x4C5361);
    private static readonly Fade Low = new(0, 0.7f, 0.72f);

    /// <summary>A little over a metre on each side.</summary>
    public static readonly Model Crate = Make("Crate", mesh =>
    {
        mesh.Color = Wood;
        for (var plank = -1; plank <= 1; plank++)
        {
            mesh.Color = Wood.Shade(plank == 0 ? 1 : 0.93f);
            mesh.Box(new(0, 0.55f + plank * 0.34f, 0), new(1.06f, 0.33f, 1.06f), 0.025f);
        }

        mesh.Color = DarkWood;
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(-1, -1), (-1, 1), (1, -1), (1, 1)])
            mesh.Box(new(x * 0.50f, 0.56f, z * 0.50f), new(0.16f, 1.14f, 0.16f), 0.03f);

        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            mesh.Box(new(0, 1.09f, side * 0.50f), new(1.0f, 0.10f, 0.15f), 0.03f);
            mesh.Box(new(side * 0.50f, 1.09f, 0), new(0.15f, 0.10f, 1.0f), 0.03f);
        }

        mesh.Transform = Matrix4x4.CreateRotationY(MathF.PI / 4) * Matrix4x4.CreateTranslation(0, 1.07f, 0);
        mesh.Box(Vector3.Zero, new(1.30f, 0.07f, 0.14f), 0.02f);
    });

    public static readonly Model Barrel = Make("Barrel", mesh =>
    {
        mesh.Color = Color.Hex(0xA8713F);
        mesh.Turned(Vector3.Zero, [new(0, 0), new(0.36f, 0), new(0.45f, 0.30f), new(0.47f, 0.52f), new(0.45f, 0.74f), new(0.36f, 1.04f), new(0.31f, 1.04f), new(0.30f, 0.98f), new(0, 0.98f)], 14);
        mesh.Color = Iron;
        mesh.Surface = new(Gloss: 200);
        foreach (var height in (ReadOnlySpan<float>)[0.20f, 0.78f])
            mesh.Turned(new(0, height, 0), [new(0.44f, 0), new(0.475f, 0.01f), new(0.475f, 0.09f), new(0.44f, 0.10f)], 14);
    });

    /// <summary>Two metres long, along x.</summary>
    public static readonly Model Fence = Make("Fence", mesh =>
    {
        mesh.Color = Color.Hex(0xD9C29A);
        for (var post = 0; post < 5; post++)
            mesh.Box(new(-0.8f + post * 0.4f, 0.46f + 0.03f * (post % 2), 0), new(0.15f, 0.95f, 0.07f), 0.03f);

        mesh.Color = Color.Hex(0xB89A6C);
        mesh.Box(new(0, 0.30f, 0.06f), new(2.04f, 0.11f, 0.06f), 0.02f);
        mesh.Box(new(0, 0.68f, 0.06f), new(2.04f, 0.11f, 0.06f), 0.02f);
    });

    /// <summary>A wall of field stones, two metres long along x and chest-high: cover.</summary>
    public static readonly Model StoneWall = Make("StoneWall", mesh =>
    {
        mesh.Fade = new(0, 1.0f, 0.62f);
        for (var stone = 0u; stone < 12; stone++)
        {
            var (row, column) = (stone / 4, stone % 4);
            mesh.Color = Color.Lerp(Color.Hex(0x918B86), Color.Hex(0xBDB2A2), MeshBuilder.Noise(5, stone));
            var offset = row % 2 * 0.24f - 0.12f;
            mesh.Box(new(-0.76f + column * 0.5f + offset * 0.9f, 0.17f + row * 0.33f, 0), new(0.49f, 0.33f, 0.56f - 0.05f * MeshBuilder.Noise(6, stone)), 0.06f);
        }

        mesh.Color = Color.Hex(0xCFC5B4);
        mesh.Box(new(0, 1.06f, 0), new(2.06f, 0.14f, 0.66f), 0.05f);
    });

    public static readonly Model Well = Make("Well", mesh =>
    {
        mesh.Color = Color.Hex(0xA79F95);
        mesh.Turned(Vector3.Zero, [new(0, 0), new(1.08f, 0), new(1.02f, 0.72f), new(1.12f, 0.76f), new(1.12f, 0.90f), new(0.78f, 0.90f), new(0.78f, 0.55f), new(0, 0.55f)], 12);
        mesh.Fade = Fade.None;
        mesh.Color = Color.Hex(0x3C8FB5);
        mesh.Surface = new(Gloss: 255);
        mesh.Cylinder(new(0, 0.50f, 0), 0.08f, 0.78f);
        mesh.Surface = default;
        mesh.Color = DarkWood;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            mesh.Box(new(side * 0.92f, 1.45f, 0), new(0.16f, 1.5f, 0.16f));

        mesh.Rod(new(-0.92f, 1.75f, 0), new(0.92f, 1.75f, 0), 0.07f);
        mesh.Color = Color.Hex(0xC85C40);
        mesh.Roof(new(0, 2.10f, 0), new(2.5f, 1.9f), 0.75f, 0.42f);
    });

    public static readonly Model Hay = Make("Hay", mesh =>
    {
        mesh.Color = Color.Hex(0xE3BE5A);
        mesh.Transform = Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateTranslation(0, 0.62f, 0);
        mesh.Turned(new(0, -0.60f, 0), [new(0, 0), new(0.50f, 0), new(0.62f, 0.10f), new(0.62f, 1.10f), new(0.50f, 1.20f), new(0, 1.20f)], 14);
        mesh.Color = Color.Hex(0xB98B39);
        foreach (var band in (ReadOnlySpan<float>)[-0.28f, 0.24f])
            mesh.Turned(new(0, band, 0), [new(0.60f, 0), new(0.64f, 0.01f), new(0.64f, 0.05f), new(0.60f, 0.06f)], 14);
    });

    public static readonly Model Lantern = Make("Lantern", mesh =>
    {
        mesh.Color = Iron;
        mesh.Turned(Vector3.Zero, [new(0, 0), new(0.20f, 0), new(0.16f, 0.16f), new(0.06f, 0.26f), new(0.05f, 2.2f), new(0, 2.2f)], 8);
        mesh.Box(new(0, 2.62f, 0), new(0.40f, 0.07f, 0.40f));
        mesh.Cone(new(0, 2.64f, 0), 0.20f, 0.26f, 4);
        mesh.Color = Color.Hex(0xFFC768);
        mesh.Surface = new(Glow: 230);
        mesh.Box(new(0, 2.40f, 0), new(0.24f, 0.36f, 0.24f), 0.04f);
    });

    private static Model Make(string name, Action<MeshBuilder> build)
    {
        var mesh = new MeshBuilder { Fade = Low };
        build(mesh);
        return new Model(name, mesh.Build());
    }
}
