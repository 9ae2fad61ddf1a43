using Borvane.Engine;

namespace Borvane.Client.Scenery;

/// <summary>A half-timbered house that can be entered: its walls, and a roof of its own that can be taken off.</summary>
/// <param name="Size">Outer width along x and depth along z, in metres.</param>
public sealed record House(Vector2 Size, Color Plaster, Color Tiles)
{
    public const float Height = 2.9f;
    public const float Thickness = 0.26f;
    public const float DoorWidth = 1.5f;
    private const float Slope = 0.74f;
    private const float Eaves = 0.55f;

    private static readonly Color Timber = Color.Hex(0x6F4A31);
    private static readonly Color Stone = Color.Hex(0x9A9188);

    private enum Opening
    {
        None,
        Door,
        Window,
    }

    public Model Walls()
    {
        var mesh = new MeshBuilder { Color = Color.Hex(0xB58A5C) };
        mesh.Box(new(0, 0.03f, 0), new(Size.X - 0.1f, 0.06f, Size.Y - 0.1f), 0.01f);
        for (var side = 0; side < 4; side++)
        {
            var (length, depth) = side % 2 == 0 ? (Size.X, Size.Y) : (Size.Y, Size.X);
            mesh.Transform = Matrix4x4.CreateTranslation(0, 0, -depth / 2 + Thickness / 2) * Matrix4x4.CreateRotationY(side * MathF.PI / 2);
            Wall(mesh, length, side == 0 || side == 2 ? Opening.Door : Opening.Window);
        }

        return new Model("HouseWalls", mesh.Build());
    }

    public Model Roof()
    {
        var mesh = new MeshBuilder { Color = Tiles };
        var height = Size.Y / 2 * Slope;
        mesh.Roof(new(0, Height - Eaves * Slope, 0), new(Size.X + 1.1f, Size.Y + Eaves * 2), height + Eaves * Slope);

        // The gables under it.
        mesh.Color = Plaster;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var x = side * (Size.X / 2 - 0.05f);
            var (a, b, top) = (new Vector3(x, Height, -Size.Y / 2), new Vector3(x, Height, Size.Y / 2), new Vector3(x, Height + height, 0));
            var out1 = new Vector3(side, 0, 0);
            mesh.Triangle(mesh.Vertex(a, out1), mesh.Vertex(b, out1), mesh.Vertex(top, out1));
        }

        mesh.Color = Color.Hex(0xA4664F);
        var chimney = new Vector3(Size.X * 0.27f, Height + height * 0.9f, Size.Y * 0.16f);
        mesh.Box(chimney, new(0.75f, 1.7f, 0.75f), 0.04f);
        mesh.Color = Stone;
        mesh.Box(chimney + new Vector3(0, 0.88f, 0), new(0.92f, 0.18f, 0.92f), 0.05f);
        return new Model("HouseRoof", mesh.Build());
    }

    /// <summary>One wall along x, its outside towards -z.</summary>
    private void Wall(MeshBuilder mesh, float length, Opening middle)
    {
        var half = length / 2;
        mesh.Fade = new(0, 1.5f, 0.80f);
        if (middle == Opening.Door)
        {
            Panel(mesh, -half, -DoorWidth / 2, length > 5);
            Panel(mesh, DoorWidth / 2, half, length > 5);
            Plain(mesh, -DoorWidth / 2, DoorWidth / 2, 2.2f, Height);
            Beam(mesh, new(-DoorWidth / 2, 1.1f), new(0.16f, 2.2f));
            Beam(mesh, new(DoorWidth / 2, 1.1f), new(0.16f, 2.2f));
            Beam(mesh, new(0, 2.26f), new(DoorWidth + 0.3f, 0.18f));
        }
        else
        {
            Panel(mesh, -half, 0, true);
            Panel(mesh, 0, half, true);
            Beam(mesh, new(0, Height / 2), new(0.16f, Height));
        }

        Beam(mesh, new(-half + 0.08f, Height / 2), new(0.22f, Height));
        Beam(mesh, new(half - 0.08f, Height / 2), new(0.22f, Height));
        Beam(mesh, new(0, Height - 0.09f), new(length, 0.2f));
        mesh.Fade = Fade.None;
    }

    /// <summary>Wall with a window in its middle, on a foot of stone.</summary>
    private void Panel(MeshBuilder mesh, float from, float to, bool hasWindow)
    {
        var (center, width) = ((from + to) / 2, 1.0f);
        mesh.Color = Stone;
        mesh.Box(new(center, 0.19f, -0.03f), new(to - from, 0.38f, Thickness + 0.10f), 0.03f);
        if (!hasWindow)
        {
            Plain(mesh, from, to, 0.38f, Height);
            return;
        }

        Plain(mesh, from, center - width / 2, 0.38f, Height);
        Plain(mesh, center + width / 2, to, 0.38f, Height);
        Plain(mesh, center - width / 2, center + width / 2, 0.38f, 1.0f);
        Plain(mesh, center - width / 2, center + width / 2, 2.0f, Height);

        mesh.Color = Color.Hex(0xFFE3A3);
        mesh.Surface = new(Glow: 40, Gloss: 255);
        mesh.Box(new(center, 1.5f, 0.02f), new(width, 1.0f, 0.04f), 0);
        mesh.Surface = default;
        Beam(mesh, new(center, 1.5f), new(0.07f, 1.0f));
        Beam(mesh, new(center, 2.02f), new(width + 0.2f, 0.12f));
        mesh.Color = Tiles.Shade(0.9f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            mesh.Box(new(center + side * (width / 2 + 0.20f), 1.5f, -Thickness / 2 - 0.03f), new(0.36f, 1.08f, 0.07f), 0.02f);

        // A box of flowers under each window.
        mesh.Color = Timber;
        mesh.Box(new(center, 0.92f, -Thickness / 2 - 0.16f), new(width + 0.1f, 0.20f, 0.28f), 0.03f);
        for (var flower = 0u; flower < 5; flower++)
        {
            mesh.Color = flower % 2 == 0 ? Color.Hex(0xE8604C) : Color.Hex(0x6FA844);
            mesh.Blob(new(center - 0.4f + flower * 0.2f, 1.06f, -Thickness / 2 - 0.17f), new(0.14f, 0.12f, 0.14f), 0.1f, 0.3f, 0, flower);
        }
    }

    private void Plain(MeshBuilder mesh, float from, float to, float low, float high)
    {
        mesh.Color = Plaster;
        mesh.Box(new((from + to) / 2, (low + high) / 2, 0), new(to - from, high - low, Thickness), 0);
    }

    private static void Beam(MeshBuilder mesh, Vector2 center, Vector2 size)
    {
        mesh.Color = Timber;
        mesh.Box(new(center, 0), new(size.X, size.Y, Thickness + 0.09f), 0.02f);
    }
}
