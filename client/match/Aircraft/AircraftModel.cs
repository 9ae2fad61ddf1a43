namespace Borvane.Client.Match.Aircraft;

/// <summary>A toy helicopter of tin, easy to recognise from above. Its centre is the origin, its nose points forward.</summary>
internal static class AircraftModel
{
    /// <summary>Where the rotors turn.</summary>
    public static readonly Vector3 Mast = new(0, 1.02f, 0.05f), Tail = new(0.16f, 0.74f, -2.95f);

    /// <summary>Metres from the centre to the gun on either side.</summary>
    public const float GunAside = 0.62f;

    private static readonly Color Paint = Color.Hex(0xD9432E);
    private static readonly Color Cream = Color.Hex(0xF6E7C8);
    private static readonly Color Steel = Color.Hex(0x39404F);
    private static readonly Color Brass = Color.Hex(0xF0B23C);

    public static Model Body { get; } = new("aircraft", Draw(DrawBody));

    public static Model Rotor { get; } = new("rotor", Draw(DrawRotor));

    public static Model TailRotor { get; } = new("tail_rotor", Draw(DrawTailRotor));

    public static Model Gun { get; } = new("aircraft_gun", Draw(DrawGun));

    private static MeshData Draw(Action<MeshBuilder> draw)
    {
        var mesh = new MeshBuilder();
        draw(mesh);
        return mesh.Build();
    }

    private static void DrawBody(MeshBuilder mesh)
    {
        mesh.Surface = new(Gloss: 200);
        mesh.Color = Paint;
        mesh.Cushion(new(0, 0, -0.05f), new(1.36f, 1.24f, 2.1f), 0.55f, 2);
        mesh.Rod(new(0, 0.16f, -0.8f), new(0, 0.42f, -2.75f), 0.34f, 0.13f, 12);
        mesh.Box(new(0, 0.78f, -2.86f), new(0.12f, 0.86f, 0.5f), 0.05f);

        // Rings of cream, as on a wasp.
        mesh.Color = Cream;
        mesh.Cushion(new(0, 0, -0.42f), new(1.40f, 1.28f, 0.3f), 0.14f, 2);
        mesh.Rod(new(0, 0.27f, -1.55f), new(0, 0.31f, -1.83f), 0.27f, 0.24f, 12);
        mesh.Rod(new(0, 0.37f, -2.25f), new(0, 0.40f, -2.45f), 0.20f, 0.18f, 12);
        mesh.Box(new(0, 0.42f, -2.45f), new(1.3f, 0.08f, 0.42f), 0.03f);

        // The cockpit window, and two lamps below it.
        mesh.Color = Color.Hex(0x1F3D5C);
        mesh.Surface = new(Gloss: 255);
        mesh.Cushion(new(0, 0.2f, 0.72f), new(1.12f, 0.86f, 0.9f), 0.42f, 2);
        mesh.Color = Color.Hex(0xFFE9A0);
        mesh.Surface = new(Glow: 200, Gloss: 255);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            mesh.Blob(new(side * 0.34f, -0.24f, 1.0f), new(0.15f, 0.15f, 0.12f), 0, 0.2f);

        mesh.Surface = new(Gloss: 190);
        mesh.Color = Steel;
        mesh.Cylinder(new(0, 0.5f, 0.05f), 0.5f, 0.24f, 0.1f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            mesh.Rod(new(side * 0.6f, -0.95f, -0.85f), new(side * 0.6f, -0.95f, 0.8f), 0.07f);
            mesh.Rod(new(side * 0.6f, -0.95f, 0.8f), new(side * 0.6f, -0.78f, 1.08f), 0.07f);
            mesh.Rod(new(side * 0.4f, -0.45f, -0.45f), new(side * 0.6f, -0.95f, -0.5f), 0.05f);
            mesh.Rod(new(side * 0.4f, -0.45f, 0.4f), new(side * 0.6f, -0.95f, 0.45f), 0.05f);
            mesh.Box(new(side * GunAside, -0.3f, 0.1f), new(0.5f, 0.1f, 0.34f), 0.03f);
        }
    }

    /// <summary>Four blades with yellow tips, so that their rotation can be seen.</summary>
    private static void DrawRotor(MeshBuilder mesh)
    {
        mesh.Surface = new(Gloss: 160);
        mesh.Color = Brass;
        mesh.Cylinder(new(0, -0.05f, 0), 0.16f, 0.2f, 0.12f);
        for (var blade = 0; blade < 4; blade++)
        {
            mesh.Transform = Matrix4x4.CreateRotationX(0.1f) * Matrix4x4.CreateRotationY(blade * MathF.PI / 2);
            mesh.Color = Steel;
            mesh.Box(new(1.05f, 0, 0), new(1.9f, 0.05f, 0.26f), 0.02f);
            mesh.Color = Brass;
            mesh.Box(new(2.15f, 0, 0), new(0.34f, 0.055f, 0.27f), 0.02f);
        }
    }

    private static void DrawTailRotor(MeshBuilder mesh)
    {
        mesh.Color = Steel;
        mesh.Box(Vector3.Zero, new(0.05f, 1.0f, 0.13f), 0.02f);
        mesh.Box(Vector3.Zero, new(0.05f, 0.13f, 1.0f), 0.02f);
        mesh.Color = Brass;
        mesh.Box(Vector3.Zero, new(0.12f, 0.16f, 0.16f), 0.03f);
    }

    private static void DrawGun(MeshBuilder mesh)
    {
        mesh.Surface = new(Gloss: 190);
        mesh.Color = Steel;
        mesh.Rod(new(0, 0, -0.35f), new(0, 0, 0.3f), 0.16f);
        mesh.Rod(new(0, 0, 0.3f), new(0, 0, 0.95f), 0.075f);
        mesh.Color = Brass;
        mesh.Rod(new(0, 0, 0.86f), new(0, 0, 0.98f), 0.1f);
    }
}
