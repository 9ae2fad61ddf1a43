namespace Borvane.Client.Ui.Pictures;

/// <summary>Colours and methods that all these models are built with.</summary>
internal static class ToyPaint
{
    public static readonly Color Wood = Color.Hex(0xC08648);
    public static readonly Color DarkWood = Color.Hex(0x8A5A2E);
    public static readonly Color Steel = Color.Hex(0x8F9BB0);
    public static readonly Color Brass = Color.Hex(0xF0B43A);
    public static readonly Color Cream = Color.Hex(0xFFF1D6);
    public static readonly Color Ink = Color.Hex(0x2A3350);

    public static void Paint(this MeshBuilder mesh, Color color, byte gloss = 60, byte glow = 0)
    {
        mesh.Color = color;
        mesh.Surface = new(Gloss: gloss, Glow: glow);
    }

    /// <summary>Adds a part that is built upright around its own origin, then scaled, turned and moved.</summary>
    public static void At(this MeshBuilder mesh, Vector3 place, Vector3 degrees, Action add, float scale = 1)
    {
        var outer = mesh.Transform;
        var turn = Matrix4x4.CreateFromQuaternion(Rotations.FromEuler(degrees));
        mesh.Transform = Matrix4x4.CreateScale(scale) * turn * Matrix4x4.CreateTranslation(place) * outer;
        add();
        mesh.Transform = outer;
    }
}
