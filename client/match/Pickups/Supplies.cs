namespace Borvane.Client.Match.Pickups;

/// <summary>A pickup that isn't a weapon.</summary>
internal sealed record Supply(string Name, Color Color, string Sound, Model Model);

/// <summary>The models of kits: green crosses heal, blue plates give armour. Large kits have large models.</summary>
internal static class Supplies
{
    private static readonly Color Health = Color.Hex(0x6BE36B);
    private static readonly Color Armour = Color.Hex(0x5CC8FF);
    private static readonly Color Bits = Color.Hex(0xC9A3FF);
    private static readonly Color Case = Color.Hex(0xF3EFE6);

    public static IReadOnlyList<Supply> All { get; } =
    [
        Build("small_health", Health, "pickup_health", mesh => AddHealth(mesh, 0.8f)),
        Build("large_health", Health, "pickup_health", mesh =>
        {
            AddHealth(mesh, 1.25f);
            mesh.Color = Color.Hex(0x3A4150);
            mesh.Surface = new(Gloss: 120);
            mesh.Box(new(0, 0, 0.46f), new(0.34f, 0.16f, 0.07f));
        }),
        Build("small_armour", Armour, "pickup_armour", mesh => AddPlate(mesh, 0.8f)),
        Build("large_armour", Armour, "pickup_armour", mesh =>
        {
            AddPlate(mesh, 1.2f);
            foreach (var side in (ReadOnlySpan<float>)[-1, 1])
                mesh.Cushion(new(side * 0.46f, 0.02f, 0.26f), new(0.26f, 0.2f, 0.34f), 0.09f);
        }),
        Build("bits", Bits, "pickup", mesh =>
        {
            mesh.Color = Bits;
            mesh.Surface = new(Glow: 120, Gloss: 200);
            mesh.Box(new(-0.14f, 0, -0.08f), new(0.2f));
            mesh.Box(new(0.13f, 0, -0.1f), new(0.16f));
            mesh.Box(new(0.02f, 0, 0.16f), new(0.24f));
        }),
    ];

    /// <summary>Builds the model flat with its face up, then tilts it towards the camera.</summary>
    private static Supply Build(string name, Color color, string sound, Action<MeshBuilder> add)
    {
        var mesh = new MeshBuilder { Transform = Matrix4x4.CreateRotationX(float.DegreesToRadians(-28)) };
        add(mesh);
        return new(name, color, sound, new Model(name, mesh.Build()));
    }

    private static void AddHealth(MeshBuilder mesh, float size)
    {
        mesh.Color = Case;
        mesh.Surface = new(Gloss: 80);
        mesh.Box(Vector3.Zero, new Vector3(0.78f, 0.3f, 0.62f) * size, 0.06f);
        mesh.Color = Health.Shade(0.72f);
        mesh.Surface = new(Glow: 110);
        mesh.Box(new(0, 0.15f * size, 0), new Vector3(0.42f, 0.05f, 0.14f) * size, 0.01f);
        mesh.Box(new(0, 0.15f * size, 0), new Vector3(0.14f, 0.05f, 0.42f) * size, 0.01f);
    }

    /// <summary>A breastplate: broad at the shoulders, pointed below.</summary>
    private static void AddPlate(MeshBuilder mesh, float size)
    {
        mesh.Color = Armour.Shade(0.62f);
        mesh.Surface = new(Gloss: 200);
        mesh.Extruded(Outline(size), -0.1f * size, 0.2f * size, 0.05f);
        mesh.Color = Armour;
        mesh.Surface = new(Glow: 90, Gloss: 200);
        mesh.Extruded(Outline(size * 0.62f), 0.1f * size, 0.05f * size, 0.02f);
    }

    private static Vector2[] Outline(float size) =>
        [.. new Vector2[] { new(-0.36f, 0.36f), new(0.36f, 0.36f), new(0.4f, 0), new(0.22f, -0.3f), new(0, -0.42f), new(-0.22f, -0.3f), new(-0.4f, 0) }
            .Select(point => point * size)];
}
