using static Borvane.Client.Ui.Pictures.ToyPaint;

namespace Borvane.Client.Ui.Pictures;

/// <summary>Models of crafting materials.</summary>
internal static class MaterialToys
{
    public static void Coolant(MeshBuilder mesh, Color color) => mesh.At(Vector3.Zero, new(0, 0, -10), () =>
    {
        mesh.Paint(color, 255, 70);
        mesh.Turned(new(0, -0.5f, 0), [new(0, 0), new(0.28f, 0.01f), new(0.38f, 0.1f), new(0.4f, 0.24f), new(0.33f, 0.42f), new(0.18f, 0.56f)], 28);
        mesh.Paint(Color.Lerp(color, Color.White, 0.7f), 255, 30);
        mesh.Turned(new(0, 0.06f, 0), [new(0.18f, 0), new(0.13f, 0.08f), new(0.13f, 0.24f), new(0.17f, 0.27f), new(0.17f, 0.3f), new(0.12f, 0.3f)], 28);
        mesh.Paint(Wood, 30);
        mesh.Cylinder(new(0, 0.34f, 0), 0.16f, 0.12f, 0.14f, 20, 0.03f);
        mesh.Paint(Cream, 30);
        mesh.Turned(new(0, -0.32f, 0), [new(0.405f, 0), new(0.412f, 0.01f), new(0.412f, 0.13f), new(0.40f, 0.14f)], 28);
        mesh.Paint(Color.White, 60, 120);
        foreach (var (x, y, r) in new[] { (-0.17f, -0.06f, 0.05f), (-0.08f, 0.02f, 0.032f) })
            mesh.Blob(new(x, y, -0.3f + y * 0.4f), new(r, r, 0.02f), 0, 0, 2);
    });

    public static void Blastdust(MeshBuilder mesh, Color color)
    {
        mesh.Paint(Color.Hex(0xD8B07A), 10);
        mesh.Turned(new(0, -0.48f, 0), [new(0, 0), new(0.36f, 0.02f), new(0.46f, 0.16f), new(0.44f, 0.36f), new(0.34f, 0.52f), new(0.27f, 0.58f)], 26);
        mesh.Paint(color, 40);
        mesh.Turned(new(0, 0.05f, 0), [new(0.28f, 0), new(0.315f, 0.02f), new(0.315f, 0.09f), new(0.28f, 0.11f)], 26);
        mesh.Paint(Color.Hex(0xC99B62), 10);
        mesh.Turned(new(0, 0.14f, 0), [new(0.27f, 0), new(0.38f, 0.13f), new(0.35f, 0.15f), new(0.22f, 0.06f)], 26);
        mesh.Paint(color.Shade(1.05f), 0, 60);
        mesh.Blob(new(0, 0.2f, 0), new(0.3f, 0.15f, 0.3f), 0.06f, 0.4f, 2, 4);
        mesh.Paint(color, 20);
        mesh.At(new(0, -0.2f, -0.44f), new(-84, 0, 0), () => mesh.Cylinder(new(0, -0.02f, 0), 0.05f, 0.15f, sides: 22, bevel: 0.02f));
        mesh.Paint(Cream, 20);
        mesh.At(new(0, -0.2f, -0.475f), new(-84, 0, 0), () => mesh.Cylinder(new(0, 0, 0), 0.02f, 0.07f, sides: 14, bevel: 0.01f));
    }

    public static void Blueprint(MeshBuilder mesh, Color color) => mesh.At(new(0, 0, 0), new(0, 0, 38), () =>
    {
        var paper = Color.Hex(0x3F6FC4);
        mesh.Paint(paper, 30);
        mesh.Cylinder(new(0, -0.56f, 0), 1.12f, 0.17f, sides: 26, bevel: 0.01f);
        mesh.Paint(Cream, 10);
        mesh.Cylinder(new(0, -0.575f, 0), 1.15f, 0.125f, sides: 26, bevel: 0.004f);
        mesh.Paint(paper.Shade(0.5f), 10);
        mesh.Cylinder(new(0, -0.58f, 0), 1.16f, 0.08f, sides: 20, bevel: 0.004f);
        // The white lines of a blueprint.
        mesh.Paint(Color.Hex(0xDCEBFF), 0, 20);
        foreach (var y in (ReadOnlySpan<float>)[-0.42f, 0.4f])
            mesh.Turned(new(0, y, 0), [new(0.171f, 0), new(0.174f, 0.004f), new(0.174f, 0.02f), new(0.171f, 0.024f)], 26);

        mesh.Paint(color, 100);
        mesh.Cylinder(new(0, -0.09f, 0), 0.18f, 0.195f, sides: 26, bevel: 0.03f);
        mesh.At(new(0.02f, 0, -0.2f), new(-90, 0, 0), () => mesh.Cylinder(new(0, -0.02f, 0), 0.05f, 0.12f, sides: 18, bevel: 0.02f));
        mesh.Paint(color.Shade(0.72f), 60);
        mesh.At(new(0.02f, 0, -0.25f), new(-90, 0, 0), () => mesh.Cylinder(new(0, -0.01f, 0), 0.03f, 0.06f, sides: 14, bevel: 0.01f));
    });
}
