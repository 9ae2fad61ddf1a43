using static Borvane.Client.Ui.Pictures.ToyPaint;

namespace Borvane.Client.Ui.Pictures;

/// <summary>Models of grenades. All have the same pin and lever on top.</summary>
internal static class GrenadeToys
{
    /// <summary>Ribbed all round: the grenade that every player begins with.</summary>
    public static void Pineapple(MeshBuilder mesh, Color color)
    {
        mesh.Paint(color.Shade(0.55f), 60);
        mesh.Blob(Vector3.Zero, new(0.335f, 0.385f, 0.335f), 0, 0, 3);
        for (var row = 0; row < 4; row++)
        {
            for (var i = 0; i < 8; i++)
            {
                var (lean, turn) = (-52 + row * 35, i * 45f);
                mesh.Paint(color.Shade(0.95f + 0.1f * (row % 2)), 120);
                mesh.At(Vector3.Zero, new(0, turn, 0), () => mesh.At(Vector3.Zero, new(lean, 0, 0), () =>
                    mesh.Cushion(new(0, 0, -0.345f), new(0.235f * MathF.Cos(lean * MathF.PI / 180) + 0.02f, 0.185f, 0.09f), 0.035f, 2)));
            }
        }
    }

    /// <summary>A hammer, for grenades that hit hard.</summary>
    public static void Hammer(MeshBuilder mesh, Color color)
    {
        mesh.Paint(color, 170);
        mesh.Cushion(Vector3.Zero, new(0.66f, 0.66f, 0.62f), 0.12f, 3);
        mesh.Paint(Steel.Shade(1.1f), 230);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            mesh.At(new(side * 0.33f, 0, 0), new(0, 0, side * -90), () => mesh.Cylinder(Vector3.Zero, 0.1f, 0.22f, 0.19f, 24, 0.03f));

        mesh.At(new(0, 0, -0.3f), new(-90, 0, 0), () => mesh.Cylinder(Vector3.Zero, 0.08f, 0.18f, 0.15f, 24, 0.03f));
    }

    /// <summary>A dart with fins, for grenades that fly far.</summary>
    public static void Dart(MeshBuilder mesh, Color color)
    {
        mesh.Paint(color, 170);
        mesh.Turned(new(0, -0.42f, 0), [new(0, 0), new(0.12f, 0.02f), new(0.27f, 0.16f), new(0.33f, 0.4f), new(0.28f, 0.64f), new(0.16f, 0.78f)], 28);
        mesh.Paint(Cream, 120);
        mesh.Turned(new(0, -0.08f, 0), [new(0.325f, 0), new(0.345f, 0.02f), new(0.345f, 0.1f), new(0.325f, 0.12f)], 28);
        mesh.Paint(color.Shade(0.72f), 120);
        for (var i = 0; i < 4; i++)
            mesh.At(Vector3.Zero, new(0, 45 + i * 90, 0), Fin);

        void Fin() => mesh.At(new(0.29f, -0.3f, 0), new(0, 0, -24), () => mesh.Box(Vector3.Zero, new(0.2f, 0.34f, 0.05f), 0.02f));
    }

    /// <summary>A round bottle of water, for grenades with a wide effect.</summary>
    public static void Flask(MeshBuilder mesh, Color color)
    {
        mesh.Paint(color, 255, 34);
        mesh.Turned(new(0, -0.42f, 0), [
            new(0, 0), new(0.22f, 0.01f), new(0.38f, 0.12f), new(0.43f, 0.3f), new(0.38f, 0.5f), new(0.22f, 0.68f), new(0.12f, 0.76f)], 30);
        mesh.Paint(Color.Lerp(color, Color.White, 0.6f), 200, 30);
        foreach (var (y, r) in new[] { (-0.22f, 0.42f), (-0.02f, 0.425f) })
            mesh.Turned(new(0, y, 0), [new(r - 0.01f, 0), new(r + 0.03f, 0.025f), new(r - 0.01f, 0.05f)], 30);
    }

    /// <summary>A coiled, scaly thing with horns, teeth and slit eyes.</summary>
    public static void Dragon(MeshBuilder mesh, Color color)
    {
        mesh.Paint(color.Shade(0.8f), 255);
        mesh.Blob(Vector3.Zero, new(0.34f, 0.37f, 0.34f), 0, 0, 3);
        for (var row = 0; row < 5; row++)
        {
            for (var i = 0; i < 9; i++)
            {
                var (lean, turn) = (-60 + row * 29, (i + row % 2 * 0.5f) * 40);
                mesh.Paint(color.Shade(0.92f + 0.2f * MeshBuilder.Noise(5, (uint)(row * 9 + i))), 255);
                mesh.At(Vector3.Zero, new(0, turn, 0), () => mesh.At(Vector3.Zero, new(lean, 0, 0), () =>
                    mesh.At(new(0, 0, -0.34f), new(16, 0, 45), () => mesh.Cushion(Vector3.Zero, new(0.17f, 0.17f, 0.06f), 0.025f, 2))));
            }
        }

        mesh.Paint(Color.Hex(0xD23B22), 160);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            mesh.Rod(new(side * 0.22f, 0.24f, -0.02f), new(side * 0.40f, 0.44f, 0.02f), 0.075f, 0.05f, 12, true);
            mesh.Rod(new(side * 0.40f, 0.44f, 0.02f), new(side * 0.40f, 0.62f, 0.02f), 0.05f, 0.012f, 12, true);
            mesh.At(new(side * 0.155f, 0.05f, -0.385f), new(0, 0, side * 20), () =>
            {
                mesh.Paint(Color.Hex(0x3A2A10), 40);
                mesh.Cushion(new(0, 0, 0.01f), new(0.25f, 0.15f, 0.07f), 0.05f, 2);
                mesh.Paint(Color.Hex(0x7DF25A), 120, 150);
                mesh.Blob(new(0, 0, -0.02f), new(0.085f, 0.05f, 0.04f), 0, 0, 2);
                mesh.Paint(Ink, 10);
                mesh.Blob(new(0, 0, -0.055f), new(0.016f, 0.046f, 0.02f), 0, 0, 2);
            });
            mesh.Paint(Color.Hex(0xD23B22), 160);
        }
    }

    /// <summary>Rings in the colours of the rainbow.</summary>
    public static void Rainbow(MeshBuilder mesh, Color color)
    {
        uint[] colors = [0xE94B3C, 0xF79A2B, 0xFFDB45, 0x5CC94F, 0x3C9BF0, 0x8E5BE8];
        for (var i = 0; i < colors.Length; i++)
        {
            mesh.Paint(Color.Hex(colors[colors.Length - 1 - i]), 220, 30);
            Vector2 P(float t) => new(0.4f * MathF.Sin(t * MathF.PI), -0.4f * MathF.Cos(t * MathF.PI));
            var (a, b, c) = (P(i / 6f), P((i + 0.5f) / 6f), P((i + 1) / 6f));
            mesh.Turned(Vector3.Zero, [a, b, c], 30);
        }
    }

    public static void Skull(MeshBuilder mesh, Color color)
    {
        mesh.Paint(color, 60);
        mesh.Blob(new(0, 0.06f, 0), new(0.38f, 0.35f, 0.37f), 0, 0, 3);
        mesh.Cushion(new(0, -0.25f, -0.06f), new(0.36f, 0.24f, 0.4f), 0.07f, 2);
        mesh.Paint(Ink, 10);
        mesh.Blob(new(-0.15f, 0.03f, -0.32f), new(0.1f, 0.11f, 0.08f), 0, 0, 2);
        mesh.Blob(new(0.15f, 0.03f, -0.32f), new(0.1f, 0.11f, 0.08f), 0, 0, 2);
        mesh.Blob(new(0, -0.12f, -0.36f), new(0.035f, 0.05f, 0.04f), 0, 0, 2);
        foreach (var x in (ReadOnlySpan<float>)[-0.09f, 0, 0.09f])
            mesh.Box(new(x, -0.28f, -0.262f), new(0.022f, 0.13f, 0.02f), 0.004f);
    }

    /// <param name="top">The height at which the body ends.</param>
    public static void WithPin(MeshBuilder mesh, Action<MeshBuilder, Color> body, Color color, float top) => mesh.At(new(0, -0.06f, 0), new(0, 0, -12), () =>
    {
        body(mesh, color);
        mesh.Paint(Steel, 230);
        mesh.Cylinder(new(0, top - 0.03f, 0), 0.15f, 0.13f, sides: 20, bevel: 0.03f);
        mesh.Paint(Steel.Shade(0.8f), 200);
        mesh.Box(new(0.05f, top + 0.14f, 0), new(0.26f, 0.05f, 0.11f), 0.02f);
        mesh.At(new(0.22f, top + 0.02f, 0), new(0, 0, 20), () => mesh.Box(Vector3.Zero, new(0.05f, 0.28f, 0.11f), 0.02f));
        mesh.Paint(Brass, 230);
        for (var i = 0; i < 14; i++)
        {
            var (a, b) = (i * MathF.Tau / 14, (i + 1) * MathF.Tau / 14);
            Vector3 P(float t) => new(-0.19f + MathF.Cos(t) * 0.095f, top + 0.07f + MathF.Sin(t) * 0.095f, -0.02f);
            mesh.Rod(P(a), P(b), 0.02f, sides: 8);
        }
    });
}
