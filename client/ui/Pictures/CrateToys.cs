using Borvane.Game.Core;
using static Borvane.Client.Ui.Pictures.ToyPaint;

namespace Borvane.Client.Ui.Pictures;

/// <summary>Models of crates and gifts.</summary>
internal static class CrateToys
{
    private static void Planks(MeshBuilder mesh, Vector3 size, Color wood)
    {
        mesh.Paint(wood.Shade(0.55f), 10);
        mesh.Box(Vector3.Zero, size * 0.94f, 0.01f);
        for (var i = 0; i < 4; i++)
        {
            var y = -size.Y / 2 + (i + 0.5f) * size.Y / 4;
            mesh.Paint(wood.Shade(0.9f + 0.2f * MeshBuilder.Noise(3, (uint)i)), 10);
            mesh.Box(new(0, y, 0), new(size.X * 0.97f, size.Y / 4 * 0.92f, size.Z * 0.97f), 0.02f);
        }
    }

    private static void Frame(MeshBuilder mesh, Vector3 size, float thick, Color color, byte gloss)
    {
        mesh.Paint(color, gloss);
        foreach (var x in (ReadOnlySpan<int>)[-1, 1])
        {
            foreach (var z in (ReadOnlySpan<int>)[-1, 1])
                mesh.Box(new(x * (size.X - thick) / 2, 0, z * (size.Z - thick) / 2), new(thick + 0.03f, size.Y + 0.04f, thick + 0.03f), 0.02f);

            foreach (var y in (ReadOnlySpan<int>)[-1, 1])
            {
                mesh.Box(new(x * (size.X - thick) / 2, y * (size.Y - thick) / 2, 0), new(thick + 0.03f, thick + 0.03f, size.Z + 0.02f), 0.02f);
                mesh.Box(new(0, y * (size.Y - thick) / 2, x * (size.Z - thick) / 2), new(size.X + 0.02f, thick + 0.03f, thick + 0.03f), 0.02f);
            }
        }
    }

    public static void Crate(MeshBuilder mesh, Color color) => Crate(mesh, color, isOpen: false);

    public static void OpenCrate(MeshBuilder mesh, Color color) => Crate(mesh, color, isOpen: true);

    private static void Crate(MeshBuilder mesh, Color color, bool isOpen) => mesh.At(new(0, -0.06f, 0), new(0, 32, 0), () =>
    {
        var size = new Vector3(0.76f, 0.58f, 0.66f);
        Planks(mesh, size, Wood);
        Frame(mesh, size, 0.10f, color, 150);
        mesh.Paint(Cream, 120);
        mesh.Box(new(0, 0.02f, -size.Z / 2 - 0.02f), new(0.2f, 0.2f, 0.04f), 0.02f);
        mesh.Paint(color.Shade(0.8f), 120);
        mesh.At(new(0, 0.02f, -size.Z / 2 - 0.04f), new(0, 0, 45), () => mesh.Box(Vector3.Zero, new(0.1f, 0.1f, 0.03f), 0.01f));
        Close(mesh, size, color, isOpen, () => Lid(mesh, size, color));
    });

    /// <summary>Puts the lid on a closed crate. On an open one it stands behind the light that comes out.</summary>
    private static void Close(MeshBuilder mesh, Vector3 size, Color color, bool isOpen, Action lid)
    {
        if (!isOpen)
        {
            mesh.At(new(0, size.Y / 2 + 0.05f, 0), default, lid);
            return;
        }

        mesh.Paint(Color.Lerp(color, Color.White, 0.6f), 0, 255);
        mesh.Box(new(0, size.Y / 2 + 0.02f, 0), new(size.X * 0.8f, 0.03f, size.Z * 0.76f), 0.01f);
        mesh.At(new(0, size.Y / 2 + 0.16f, size.Z / 2 + 0.06f), new(-68, 0, 0), lid);
    }

    private static void Lid(MeshBuilder mesh, Vector3 size, Color color)
    {
        mesh.Paint(Wood.Shade(1.1f), 10);
        for (var i = -1; i <= 1; i++)
            mesh.Box(new(i * size.X / 3, 0, 0), new(size.X / 3 * 0.94f, 0.08f, size.Z + 0.06f), 0.02f);

        mesh.Paint(color, 150);
        foreach (var z in (ReadOnlySpan<int>)[-1, 1])
            mesh.Box(new(0, 0.02f, z * size.Z * 0.32f), new(size.X + 0.07f, 0.10f, 0.09f), 0.02f);
    }

    public static void PerkCrate(MeshBuilder mesh, Color color) => PerkCrate(mesh, color, isOpen: false);

    public static void OpenPerkCrate(MeshBuilder mesh, Color color) => PerkCrate(mesh, color, isOpen: true);

    private static void PerkCrate(MeshBuilder mesh, Color color, bool isOpen) => mesh.At(new(0, -0.06f, 0), new(0, 32, 0), () =>
    {
        var size = new Vector3(0.78f, 0.46f, 0.6f);
        mesh.Paint(color.Shade(0.82f), 130);
        mesh.Cushion(Vector3.Zero, size, 0.09f, 3);
        Close(mesh, size, color, isOpen, () =>
        {
            mesh.Paint(color.Shade(1.08f), 160);
            mesh.Cushion(Vector3.Zero, new(size.X + 0.07f, 0.2f, size.Z + 0.07f), 0.08f, 3);
        });
        if (isOpen)
            return;

        mesh.Paint(Cream, 120);
        mesh.Box(new(0, 0.045f, 0), new(0.15f, size.Y + 0.13f, size.Z + 0.10f), 0.03f);
        mesh.Paint(Brass, 220);
        mesh.At(new(0, 0.08f, -size.Z / 2 - 0.06f), new(-90, 0, 0), () => mesh.Cylinder(new(0, -0.02f, 0), 0.06f, 0.15f, sides: 24, bevel: 0.02f));
        mesh.Paint(Ink, 60);
        mesh.Box(new(0, 0.06f, -size.Z / 2 - 0.105f), new(0.04f, 0.09f, 0.02f), 0.008f);
    });

    public static void HeroCrate(MeshBuilder mesh, Color color) => HeroCrate(mesh, color, isOpen: false);

    public static void OpenHeroCrate(MeshBuilder mesh, Color color) => HeroCrate(mesh, color, isOpen: true);

    private static void HeroCrate(MeshBuilder mesh, Color color, bool isOpen) => mesh.At(new(0, -0.02f, 0), new(0, 32, 0), () =>
    {
        var size = new Vector3(0.56f, 0.82f, 0.5f);
        Planks(mesh, size, Wood);
        Frame(mesh, size, 0.09f, color, 150);
        mesh.Paint(Cream, 100);
        mesh.Box(new(0, 0.06f, -size.Z / 2 - 0.02f), new(0.32f, 0.42f, 0.04f), 0.03f);
        mesh.Paint(Ink, 60);
        mesh.Blob(new(0, 0.14f, -size.Z / 2 - 0.03f), new(0.075f, 0.085f, 0.035f), 0, 0, 2);
        mesh.Cushion(new(0, -0.035f, -size.Z / 2 - 0.03f), new(0.2f, 0.13f, 0.06f), 0.03f, 2);
        Close(mesh, size, color, isOpen, () =>
        {
            mesh.Paint(color, 150);
            mesh.Box(Vector3.Zero, new(size.X + 0.08f, 0.09f, size.Z + 0.08f), 0.03f);
        });
    });

    public static void CoolantCrate(MeshBuilder mesh)
    {
        var ice = Color.Hex(0x9BE3F5);
        mesh.At(new(0, -0.14f, 0), new(0, 32, 0), () =>
        {
            var size = new Vector3(0.78f, 0.4f, 0.6f);
            Planks(mesh, size, Color.Hex(0xDDE9EE));
            Frame(mesh, size, 0.09f, Color.Hex(0x3FA7CF), 150);
        });
        foreach (var (x, z, rarity) in new[] { (-0.2f, 0.05f, Rarity.Rare), (0.16f, 0.1f, Rarity.Uncommon), (0.0f, -0.12f, Rarity.Epic) })
            mesh.At(new(x, 0.2f, z), new(0, 0, x * 40), () => MaterialToys.Coolant(mesh, ItemPictures.ColorOf(rarity)), 0.46f);

        mesh.Paint(ice, 255, 60);
        mesh.Blob(new(-0.04f, 0.06f, 0), new(0.34f, 0.1f, 0.28f), 0.2f, 1, 2, 5);
    }

    public static void Gift(MeshBuilder mesh) => mesh.At(new(0, -0.08f, 0), new(0, 32, 0), () =>
    {
        var (red, ribbon) = (Color.Hex(0xE9503F), Color.Hex(0xFFD24A));
        mesh.Paint(red, 120);
        mesh.Box(new(0, -0.08f, 0), new(0.7f, 0.56f, 0.66f), 0.05f);
        mesh.Paint(red.Shade(1.12f), 120);
        mesh.Box(new(0, 0.24f, 0), new(0.78f, 0.18f, 0.74f), 0.05f);
        mesh.Paint(ribbon, 160);
        mesh.Box(new(0, 0, 0), new(0.15f, 0.69f, 0.765f), 0.03f);
        mesh.Box(new(0, 0, 0), new(0.805f, 0.69f, 0.15f), 0.03f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            mesh.At(new(side * 0.14f, 0.44f, 0), new(0, 0, side * 28), () => mesh.Cushion(Vector3.Zero, new(0.3f, 0.17f, 0.16f), 0.075f, 3));
            mesh.At(new(0, 0.42f, side * 0.12f), new(side * -24, 0, 0), () => mesh.Cushion(Vector3.Zero, new(0.15f, 0.13f, 0.26f), 0.06f, 3));
        }

        mesh.Paint(ribbon.Shade(0.85f), 160);
        mesh.Blob(new(0, 0.42f, 0), new(0.08f, 0.08f, 0.08f), 0, 0, 2);
    });
}
