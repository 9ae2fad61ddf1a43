using static Borvane.Client.Ui.Pictures.ToyPaint;

namespace Borvane.Client.Ui.Pictures;

/// <summary>Models that stand for parts of the game.</summary>
internal static class SignToys
{
    public static void Ticket(MeshBuilder mesh) => mesh.At(Vector3.Zero, new(0, 14, 14), () =>
    {
        mesh.Paint(Brass, 200, 20);
        mesh.Box(Vector3.Zero, new(1.0f, 0.56f, 0.06f), 0.02f);
        mesh.Paint(Color.Hex(0xFFE08A), 160, 30);
        mesh.Box(new(-0.1f, 0, -0.02f), new(0.68f, 0.46f, 0.05f), 0.02f);
        mesh.Paint(Color.Hex(0x1E9E8C), 120);
        mesh.Box(new(0.37f, 0, -0.02f), new(0.16f, 0.46f, 0.05f), 0.02f);
        mesh.At(new(-0.1f, -0.01f, -0.03f), new(-22, 0, 0), () => CurrencyToys.Star(mesh, Color.Hex(0x2FC8A8)), 0.42f);
        mesh.Paint(Cream, 10);
        for (var i = -3; i <= 3; i++)
            mesh.Box(new(0.27f, i * 0.075f, -0.03f), new(0.02f, 0.04f, 0.02f), 0.004f);
    });

    public static void Backpack(MeshBuilder mesh) => mesh.At(new(0, -0.04f, 0), new(0, 26, 0), () =>
    {
        var (canvas, leather) = (Color.Hex(0xE0873A), Color.Hex(0x7A4A28));
        mesh.Paint(canvas, 40);
        mesh.Cushion(Vector3.Zero, new(0.7f, 0.82f, 0.42f), 0.16f, 4);
        mesh.Paint(canvas.Shade(0.84f), 40);
        mesh.Cushion(new(0, -0.16f, -0.24f), new(0.48f, 0.34f, 0.16f), 0.07f, 3);
        mesh.Paint(canvas.Shade(1.1f), 40);
        mesh.Cushion(new(0, 0.26f, -0.05f), new(0.74f, 0.34f, 0.46f), 0.14f, 4);
        mesh.Paint(leather, 80);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            mesh.Box(new(side * 0.17f, 0.08f, -0.285f), new(0.075f, 0.4f, 0.04f), 0.015f);

        mesh.Paint(Brass, 230);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            mesh.Box(new(side * 0.17f, 0.02f, -0.305f), new(0.11f, 0.08f, 0.04f), 0.015f);

        mesh.Paint(Color.Hex(0x3F8FA8), 20);
        mesh.At(new(0, 0.5f, 0), new(0, 0, 90), () => mesh.Cylinder(new(0, -0.4f, 0), 0.8f, 0.12f, sides: 20, bevel: 0.03f));
    });

    public static void Stall(MeshBuilder mesh) => mesh.At(new(0, -0.1f, 0), new(0, 24, 0), () =>
    {
        mesh.Paint(DarkWood, 20);
        foreach (var (x, z) in new[] { (-0.42f, -0.24f), (0.42f, -0.24f), (-0.42f, 0.24f), (0.42f, 0.24f) })
            mesh.Box(new(x, 0.0f, z), new(0.06f, 0.8f, 0.06f), 0.01f);

        mesh.Paint(Wood, 20);
        mesh.Box(new(0, -0.22f, 0), new(0.94f, 0.32f, 0.5f), 0.03f);
        mesh.Paint(Wood.Shade(1.15f), 20);
        mesh.Box(new(0, -0.05f, -0.02f), new(1.0f, 0.06f, 0.6f), 0.02f);
        foreach (var (x, c) in new[] { (-0.28f, 0xE94B3Cu), (0f, 0xFFD34Du), (0.28f, 0x5CC94Fu) })
        {
            mesh.Paint(Color.Hex(c), 120);
            for (var i = 0; i < 5; i++)
                mesh.Blob(new(x + (i % 3 - 1) * 0.075f, 0.02f + i / 3 * 0.06f, -0.12f + i / 3 * 0.05f), new(0.055f), 0, 0, 2);
        }

        for (var i = 0; i < 7; i++)
        {
            mesh.Paint(i % 2 == 0 ? Color.Hex(0xF2B327) : Cream, 40);
            var x = (i - 3) * 0.162f;
            mesh.At(new(x, 0.46f, -0.06f), new(-26, 0, 0), () => mesh.Box(Vector3.Zero, new(0.162f, 0.05f, 0.78f), 0.006f));
            mesh.At(new(x, 0.235f, -0.41f), default, () => mesh.Cushion(Vector3.Zero, new(0.16f, 0.16f, 0.05f), 0.024f, 2));
        }
    }, 0.92f);

    public static void Board(MeshBuilder mesh) => mesh.At(new(0, 0, 0), new(0, 18, 4), () =>
    {
        mesh.Paint(DarkWood, 30);
        mesh.Box(Vector3.Zero, new(0.78f, 0.98f, 0.08f), 0.03f);
        mesh.Paint(Cream, 20);
        mesh.Box(new(0, -0.03f, -0.04f), new(0.64f, 0.8f, 0.04f), 0.01f);
        mesh.Paint(Brass, 220);
        mesh.Box(new(0, 0.42f, -0.06f), new(0.3f, 0.12f, 0.08f), 0.03f);
        for (var i = 0; i < 3; i++)
        {
            var y = 0.2f - i * 0.22f;
            mesh.Paint(i < 2 ? Color.Hex(0x4FB83A) : Color.Hex(0xC9BFA8), 60);
            mesh.Box(new(-0.2f, y, -0.07f), new(0.13f, 0.13f, 0.03f), 0.02f);
            mesh.Paint(Color.Hex(0x8A93A8), 10);
            mesh.Box(new(0.08f, y, -0.065f), new(0.3f, 0.06f, 0.02f), 0.01f);
        }
    });

    public static void Trophy(MeshBuilder mesh)
    {
        mesh.Paint(DarkWood, 60);
        mesh.Cylinder(new(0, -0.52f, 0), 0.14f, 0.28f, 0.25f, 28, 0.03f);
        mesh.Paint(Brass, 255, 10);
        mesh.Turned(new(0, -0.38f, 0), [
            new(0, 0), new(0.2f, 0.01f), new(0.08f, 0.09f), new(0.06f, 0.2f), new(0.22f, 0.3f),
            new(0.33f, 0.46f), new(0.37f, 0.74f), new(0.39f, 0.8f), new(0.34f, 0.8f), new(0.3f, 0.6f)], 32);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            for (var i = 0; i < 8; i++)
            {
                Vector3 P(int n) => new(side * (0.32f + 0.17f * MathF.Sin(n * MathF.PI / 8)), 0.34f - n * 0.05f, 0);
                mesh.Rod(P(i), P(i + 1), 0.035f, sides: 10);
            }
        }

    }

    public static void Helmet(MeshBuilder mesh) => mesh.At(new(0, -0.06f, 0), new(0, 26, 0), () =>
    {
        var steel = Color.Hex(0xA9B6CA);
        mesh.Paint(steel, 220);
        mesh.Blob(new(0, 0.06f, 0), new(0.39f, 0.44f, 0.41f), 0, 0, 3);
        mesh.Cushion(new(0, -0.2f, 0), new(0.78f, 0.42f, 0.8f), 0.17f, 4);
        mesh.Paint(Ink, 60);
        mesh.Cushion(new(0, 0.03f, -0.36f), new(0.56f, 0.14f, 0.16f), 0.05f, 3);
        mesh.Paint(Brass, 230, 40);
        mesh.Cushion(new(0, 0.03f, -0.43f), new(0.4f, 0.045f, 0.05f), 0.02f, 2);
        mesh.Paint(steel.Shade(1.15f), 230);
        mesh.Box(new(0, -0.2f, -0.41f), new(0.08f, 0.34f, 0.06f), 0.02f);
        mesh.Paint(Color.Hex(0xE24A38), 60);
        for (var i = 0; i < 7; i++)
        {
            var t = (i - 2) * 0.32f;
            var place = new Vector3(0, 0.08f + 0.46f * MathF.Cos(t), 0.44f * MathF.Sin(t));
            mesh.At(place, new(-t * 57, 0, 0), () => mesh.Cushion(new(0, 0.05f, 0), new(0.12f, 0.24f, 0.17f), 0.05f, 2));
        }
    });

    public static void Medal(MeshBuilder mesh) => mesh.At(Vector3.Zero, new(-90, 0, 0), () =>
    {
        mesh.Paint(Color.Hex(0x55607E), 200);
        mesh.Cylinder(new(0, -0.06f, 0), 0.12f, 0.52f, sides: 6, bevel: 0.05f);
        mesh.Paint(Color.Hex(0x2C3556), 160);
        mesh.Cylinder(new(0, 0.05f, 0), 0.03f, 0.42f, sides: 6, bevel: 0.02f);
    });
}
