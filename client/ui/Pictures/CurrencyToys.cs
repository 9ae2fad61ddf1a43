using static Borvane.Client.Ui.Pictures.ToyPaint;

namespace Borvane.Client.Ui.Pictures;

/// <summary>Models of currencies, and of other things that players earn and spend.</summary>
internal static class CurrencyToys
{
    private static void Bolt(MeshBuilder mesh)
    {
        mesh.Paint(Brass, 220);
        var head = Enumerable.Range(0, 6).Select(i => i * MathF.Tau / 6).Select(a => new Vector2(MathF.Cos(a), MathF.Sin(a)) * 0.34f).ToArray();
        mesh.Extruded(head, 0.16f, 0.22f, 0.05f);
        mesh.Paint(Brass.Shade(0.86f), 220);
        mesh.Cylinder(new(0, 0.36f, 0), 0.05f, 0.2f, 0.17f, 20, 0.02f);
        mesh.Paint(Brass.Shade(0.9f), 200);
        mesh.Cylinder(new(0, -0.46f, 0), 0.63f, 0.155f, sides: 20, bevel: 0.04f);
        for (var i = 0; i < 5; i++)
        {
            mesh.Paint(Brass.Shade(1.05f), 200);
            mesh.Turned(new(0, -0.42f + i * 0.11f, 0), [new(0.15f, 0), new(0.2f, 0.035f), new(0.15f, 0.07f)], 20);
        }
    }

    public static void Bolts(MeshBuilder mesh) => mesh.At(Vector3.Zero, new(-18, 20, -34), () => Bolt(mesh), 1.08f);

    private static void Crystal(MeshBuilder mesh, Color color, float radius, float low, float high, int sides = 6)
    {
        for (var i = 0; i < sides; i++)
        {
            Vector3 Corner(int n, float r, float y) => new(MathF.Cos(n * MathF.Tau / sides) * r, y, MathF.Sin(n * MathF.Tau / sides) * r);
            // Each side has its own shade, so the crystal sparkles without reflections.
            var tone = 0.78f + 0.5f * MeshBuilder.Noise(7, (uint)i);
            mesh.Paint(color.Shade(tone), 255, 46);
            mesh.Quad(
                Corner(i, radius * 0.86f, low * 0.42f),
                Corner(i, radius, high * 0.40f),
                Corner(i + 1, radius, high * 0.40f),
                Corner(i + 1, radius * 0.86f, low * 0.42f));
            mesh.Paint(Color.Lerp(color, Color.White, 0.35f).Shade(0.9f + 0.3f * MeshBuilder.Noise(8, (uint)i)), 255, 60);
            mesh.Quad(Corner(i, radius, high * 0.40f), new(0, high, 0), new(0, high, 0.0001f), Corner(i + 1, radius, high * 0.40f));
            var (a, b, top) = (Corner(i, radius, high * 0.40f), Corner(i + 1, radius, high * 0.40f), new Vector3(0, high, 0));
            var up = Vector3.Cross(top - a, b - a);
            mesh.Triangle(mesh.Vertex(a, up), mesh.Vertex(top, up), mesh.Vertex(b, up));
            mesh.Paint(color.Shade(0.62f * tone), 255, 30);
            var (c, d, foot) = (Corner(i, radius * 0.86f, low * 0.42f), Corner(i + 1, radius * 0.86f, low * 0.42f), new Vector3(0, low, 0));
            var down = Vector3.Cross(d - c, foot - c);
            mesh.Triangle(mesh.Vertex(c, down), mesh.Vertex(d, down), mesh.Vertex(foot, down));
        }
    }

    public static void Prisms(MeshBuilder mesh)
    {
        mesh.At(new(0.06f, 0, 0), new(0, 14, -14), () => Crystal(mesh, Color.Hex(0xB46BFF), 0.3f, -0.5f, 0.56f));
        mesh.At(new(-0.28f, -0.2f, -0.16f), new(0, 40, 22), () => Crystal(mesh, Color.Hex(0x5CD6FF), 0.15f, -0.26f, 0.3f));
    }

    public static void Fragments(MeshBuilder mesh)
    {
        void Shard(Vector3 place, Vector3 turn, float size, Color color) => mesh.At(place, turn, () =>
        {
            Vector3[] p = [new(-0.2f, -0.5f, 0), new(0.24f, -0.3f, 0.05f), new(0.08f, 0.55f, 0), new(0, -0.1f, -0.2f)];
            foreach (var (a, b, c, tone) in new[] { (0, 2, 3, 1.1f), (2, 1, 3, 0.85f), (1, 0, 3, 0.65f), (0, 1, 2, 0.5f) })
            {
                mesh.Paint(color.Shade(tone), 255, 20);
                var normal = Vector3.Cross(p[b] - p[a], p[c] - p[a]);
                if (Vector3.Dot(normal, p[a] + p[b] + p[c] - new Vector3(0.09f, -0.26f, -0.1f)) < 0)
                    normal = -normal;

                mesh.Triangle(mesh.Vertex(p[a], normal), mesh.Vertex(p[b], normal), mesh.Vertex(p[c], normal));
            }
        }, size);
        Shard(new(0.02f, 0.02f, 0), new(0, 10, -8), 0.98f, Color.Hex(0x8FD7E8));
        Shard(new(-0.3f, -0.18f, -0.1f), new(0, -20, 34), 0.6f, Color.Hex(0x6FB2D8));
        Shard(new(0.32f, -0.2f, -0.1f), new(0, 30, -40), 0.56f, Color.Hex(0xB9E6EE));
    }

    /// <summary>Fragments with an arrow, for a number of fragments that goes up or down.</summary>
    public static void FragmentsAndArrow(MeshBuilder mesh, bool isUp)
    {
        mesh.At(new(-0.2f, 0, 0), default, () => Fragments(mesh), 0.86f);
        mesh.At(new(0.38f, 0, -0.3f), new(-68, 0, 0), () =>
        {
            mesh.Paint(Color.Hex(isUp ? 0xFF9D86u : 0xA9F07C), 60, 60);
            var tip = isUp ? 0.4f : -0.4f;
            Vector2[] arrow = [new(0, tip), new(-0.24f, 0), new(-0.09f, 0), new(-0.09f, -tip), new(0.09f, -tip), new(0.09f, 0), new(0.24f, 0)];
            mesh.Extruded(arrow, 0, 0.1f, 0.02f);
        });
    }

    public static void Shell(MeshBuilder mesh, Color color)
    {
        mesh.At(Vector3.Zero, new(-10, 0, -12), () =>
        {
            mesh.Paint(color, 220);
            mesh.Turned(new(0, -0.46f, 0), [new(0, 0), new(0.2f, 0.02f), new(0.34f, 0.14f), new(0.4f, 0.34f), new(0.36f, 0.56f), new(0.24f, 0.70f)], 28);
            mesh.Paint(color.Shade(0.55f), 120);
            mesh.Turned(new(0, 0.14f, 0), [new(0.42f, 0), new(0.42f, 0.0f)], 28);
            mesh.Paint(color.Shade(1.2f), 240);
            mesh.Cylinder(new(0, 0.22f, 0), 0.12f, 0.24f, sides: 28, bevel: 0.03f);
            mesh.Paint(Ink, 40);
            mesh.Cylinder(new(0, 0.335f, 0), 0.012f, 0.17f, sides: 28, bevel: 0.002f);
            mesh.Paint(color.Shade(0.7f), 160);
            mesh.Turned(new(0, -0.14f, 0), [new(0.395f, 0), new(0.425f, 0.03f), new(0.395f, 0.06f)], 28);
        });
    }

    public static void Star(MeshBuilder mesh, Color color) => mesh.At(new(0, 0.02f, 0), new(-68, 0, 0), () =>
    {
        mesh.At(Vector3.Zero, new(0, 8, 0), () =>
        {
            var points = new Vector2[10];
            for (var i = 0; i < 10; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 10);
                points[i] = new Vector2(sin, cos) * (i % 2 == 0 ? 0.56f : 0.27f);
            }

            for (var i = 0; i < 10; i++)
            {
                var (a, b) = (points[i], points[(i + 1) % 10]);
                Vector3 P(Vector2 p, float y, float s = 1) => new(p.X * s, y, p.Y * s);
                mesh.Paint(color.Shade(i % 2 == 0 ? 1.14f : 0.86f), 200, 40);
                var up = Vector3.Cross(P(b, 0.1f) - new Vector3(0, 0.3f, 0), P(a, 0.1f) - new Vector3(0, 0.3f, 0));
                if (up.Y < 0)
                    up = -up;

                mesh.Triangle(mesh.Vertex(new(0, 0.28f, 0), up), mesh.Vertex(P(a, 0.1f), up), mesh.Vertex(P(b, 0.1f), up));
                mesh.Paint(color.Shade(0.6f), 100);
                var side = P(a, 0) + P(b, 0);
                mesh.Quad(mesh.Vertex(P(a, 0.1f), side), mesh.Vertex(P(b, 0.1f), side), mesh.Vertex(P(b, -0.1f), side), mesh.Vertex(P(a, -0.1f), side));
            }
        });
    });
}
