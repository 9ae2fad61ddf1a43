using Borvane.Engine;

namespace Borvane.Client.Scenery;

/// <summary>What grows: trees, bushes, and the rocks between them. Each variant is a model of its own, made once.</summary>
public static class Plants
{
    private static readonly Color Bark = Color.Hex(0x7E5437);
    private static readonly Surface Leaves = new(Sway: 255);

    public static Model Tree(uint variant)
    {
        var mesh = new MeshBuilder { Color = Bark, Fade = new(0, 1.2f, 0.72f) };
        mesh.Turned(Vector3.Zero, [new(0, 0), new(0.42f, 0), new(0.27f, 0.35f), new(0.20f, 1.1f), new(0.17f, 2.1f), new(0, 2.3f)], 8);
        mesh.Rod(new(0.05f, 1.5f, 0), new(0.65f, 2.3f, 0.2f), 0.09f, 0.05f, 6);

        mesh.Color = (variant % 4) switch
        {
            0 => Color.Hex(0x6FA844),
            1 => Color.Hex(0x8DB548),
            2 => Color.Hex(0x568F45),
            _ => Color.Hex(0xE0A03C),
        };
        mesh.Surface = Leaves;
        mesh.Fade = new(1.6f, 4.4f, 0.66f);
        Clump(mesh, new(0, 2.75f, 0), new(1.45f, 1.05f, 1.40f), variant);
        Clump(mesh, new(0.62f, 3.25f, 0.35f), new(0.95f, 0.80f, 0.95f), variant + 10);
        Clump(mesh, new(-0.60f, 3.15f, -0.30f), new(0.98f, 0.82f, 0.95f), variant + 20);
        Clump(mesh, new(0.02f, 3.80f, -0.05f), new(0.82f, 0.72f, 0.82f), variant + 30);
        return new Model($"Tree{variant}", mesh.Build());
    }

    public static Model Pine(uint variant)
    {
        var mesh = new MeshBuilder { Color = Bark.Shade(0.85f), Fade = new(0, 1, 0.7f) };
        mesh.Cylinder(Vector3.Zero, 1.2f, 0.24f, 0.17f, 7);
        mesh.Surface = new(Sway: 140);
        mesh.Fade = Fade.None;
        for (var tier = 0; tier < 4; tier++)
        {
            var (width, low) = (1.50f - tier * 0.33f, 0.75f + tier * 0.88f);
            mesh.Color = Color.Lerp(Color.Hex(0x2C6E56), Color.Hex(0x58A06A), tier / 3f);
            Skirt(mesh, new(0, low, 0), width, 1.45f - tier * 0.10f, variant + (uint)tier * 7);
        }

        return new Model($"Pine{variant}", mesh.Build());
    }

    /// <summary>High and wide enough to hide in.</summary>
    public static Model Bush(uint variant)
    {
        var mesh = new MeshBuilder { Surface = Leaves, Fade = new(-0.2f, 1.1f, 0.55f) };
        var berry = variant % 3 == 0 ? Color.Hex(0xE8574F) : Color.Hex(0xFFE9C2);
        for (var i = 0u; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 1.1f + MeshBuilder.Noise(variant, i));
            var reach = i == 0 ? 0 : 0.62f;
            mesh.Color = Color.Lerp(Color.Hex(0x4A8F46), Color.Hex(0x76AE4B), MeshBuilder.Noise(variant, i + 20));
            var center = new Vector3(cos * reach, i == 0 ? 0.72f : 0.42f, sin * reach);
            Clump(mesh, center, new Vector3(0.66f, 0.56f, 0.66f), variant * 9 + i);
            mesh.Color = berry;
            mesh.Blob(center + new Vector3(cos * 0.3f, 0.46f, sin * 0.3f), new(0.07f), 0, 0, 0);
        }

        return new Model($"Bush{variant}", mesh.Build());
    }

    public static Model Rock(uint variant)
    {
        var mesh = new MeshBuilder { Color = Color.Hex(0x9D9A98), Fade = new(-0.1f, 0.9f, 0.62f) };
        mesh.Blob(new(0, 0.42f, 0), new(1.05f, 0.85f, 0.85f), 0.17f, 0.92f, 1, variant + 3);
        mesh.Blob(new(0.85f, 0.16f, 0.45f), new(0.42f, 0.34f, 0.40f), 0.2f, 0.92f, 0, variant + 4);
        mesh.Color = Color.Hex(0x7FA34E);
        mesh.Blob(new(-0.20f, 1.08f, 0.02f), new(0.55f, 0.16f, 0.46f), 0.15f, 0.4f, 1, variant + 5);
        return new Model($"Rock{variant}", mesh.Build());
    }

    private static void Clump(MeshBuilder mesh, Vector3 center, Vector3 radii, uint seed) =>
        mesh.Blob(center, radii, 0.13f, 0.55f, 1, seed);

    /// <summary>One tier of a pine: a cone whose rim hangs in points.</summary>
    private static void Skirt(MeshBuilder mesh, Vector3 foot, float width, float height, uint seed)
    {
        const int sides = 11;
        var color = mesh.Color;
        var top = foot + new Vector3(0, height, 0);
        var turn = MeshBuilder.Noise(seed, 99) * MathF.Tau;
        Vector3 Rim(int side)
        {
            var (sin, cos) = MathF.SinCos(turn + side * MathF.Tau / sides / 2);
            var point = side % 2 == 0;
            var reach = width * (point ? 1 : 0.80f) * (0.94f + 0.12f * MeshBuilder.Noise(seed, (uint)(side % (sides * 2))));
            return foot + new Vector3(cos * reach, point ? -0.10f : 0.12f, sin * reach);
        }

        for (var side = 0; side < sides * 2; side++)
        {
            var (a, b) = (Rim(side), Rim(side + 1));
            var out1 = Vector3.Normalize((a + b) / 2 - foot with { Y = (a.Y + b.Y) / 2 });
            var facing = Vector3.Normalize(out1 + new Vector3(0, width / height, 0));
            var tone = color.Shade(0.92f + 0.16f * MeshBuilder.Noise(seed, (uint)side + 50));
            mesh.Triangle(mesh.Vertex(a, facing, tone.Shade(1.06f)), mesh.Vertex(b, facing, tone.Shade(1.06f)), mesh.Vertex(top, facing, tone.Shade(0.82f)));
            mesh.Triangle(mesh.Vertex(a, -Vector3.UnitY, tone.Shade(0.5f)), mesh.Vertex(b, -Vector3.UnitY, tone.Shade(0.5f)), mesh.Vertex(foot + new Vector3(0, 0.25f, 0), -Vector3.UnitY, tone.Shade(0.4f)));
        }
    }
}
