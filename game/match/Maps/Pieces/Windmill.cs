namespace Borvane.Game.Match.Maps;

/// <summary>A windmill that can be seen from half the map, so that players can find their way by it.</summary>
public sealed class Windmill : MapPiece
{
    private const float Height = 6.4f;

    private static Model Sails => ModelOf(nameof(Sails), DrawSails);

    public override void Prepare() => _ = (Model, Sails);

    protected override void AddShapes(SceneObject place) => Post(place, 3, Height);

    protected override void AddViews(SceneObject place)
    {
        base.AddViews(place);
        var sails = place.AddChild("Sails");
        sails.LocalPosition = new(0, Height + 0.6f, -2.7f);
        sails.Add(new ModelView { Model = Sails });
        sails.Add(new Turning());
    }

    protected override void Draw(MeshBuilder mesh)
    {
        mesh.Color = Color.Hex(0x9A9188);
        mesh.Fade = new(0, 3, 0.7f);
        mesh.Cylinder(Vector3.Zero, 0.9f, 3.1f, 2.95f, 12, 0.1f);
        mesh.Color = Color.Hex(0xEFE3CC);
        mesh.Cylinder(new(0, 0.85f, 0), Height - 0.8f, 2.85f, 2.05f, 12, 0.05f);
        mesh.Fade = Fade.None;
        mesh.Color = Color.Hex(0x6F4A31);
        mesh.Cylinder(new(0, 3.0f, 0), 0.18f, 2.62f, 2.6f, 12, 0.03f);
        mesh.Cylinder(new(0, Height - 0.2f, 0), 0.26f, 2.3f, 2.3f, 12, 0.05f);
        mesh.Color = Color.Hex(0xC0553C);
        mesh.Turned(new(0, Height, 0), [new(0, 0), new(2.45f, 0), new(2.35f, 0.25f), new(1.7f, 1.25f), new(0.8f, 2.0f), new(0, 2.25f)], 12);
        mesh.Color = Color.Hex(0x6F4A31);
        mesh.Rod(new(0, Height + 0.6f, -1.2f), new(0, Height + 0.6f, -2.8f), 0.2f);

        // A door, and windows around the tower at two heights.
        mesh.Box(new(0, 1.1f, -2.88f), new(1.3f, 2.2f, 0.25f));
        mesh.Color = Color.Hex(0x9C6C40);
        mesh.Box(new(0, 1.05f, -2.98f), new(1.0f, 1.95f, 0.2f));
        for (var window = 0; window < 4; window++)
        {
            var (sin, cos) = MathF.SinCos(window * 1.7f - 0.9f);
            var height = 2.5f + window % 2 * 1.9f;
            var reach = 2.85f - (height - 0.85f) * 0.145f;
            mesh.Transform = Matrix4x4.CreateRotationY(-window * 1.7f + 0.9f - MathF.PI / 2) * Matrix4x4.CreateTranslation(cos * reach, height, sin * reach);
            mesh.Color = Color.Hex(0x6F4A31);
            mesh.Box(Vector3.Zero, new(0.82f, 0.95f, 0.24f));
            mesh.Color = Color.Hex(0xFFE3A3);
            mesh.Surface = new(Glow: 40, Gloss: 255);
            mesh.Box(Vector3.Zero, new(0.6f, 0.72f, 0.3f), 0.01f);
            mesh.Surface = default;
        }

        mesh.Transform = Matrix4x4.Identity;
    }

    private static void DrawSails(MeshBuilder mesh)
    {
        mesh.Color = Color.Hex(0x5B3E2A);
        mesh.Blob(Vector3.Zero, new(0.34f, 0.34f, 0.3f), 0, 0.4f);
        for (var sail = 0; sail < 4; sail++)
        {
            mesh.Transform = Matrix4x4.CreateRotationZ(sail * MathF.PI / 2);
            mesh.Color = Color.Hex(0x6F4A31);
            mesh.Box(new(0, 2.4f, 0), new(0.14f, 4.8f, 0.12f));
            for (var rung = 0; rung < 7; rung++)
                mesh.Box(new(0.46f, 1.1f + rung * 0.6f, 0), new(0.95f, 0.07f, 0.06f), 0.01f);

            mesh.Color = sail % 2 == 0 ? Color.Hex(0xF4EBDA) : Color.Hex(0xD8604A);
            mesh.Box(new(0.48f, 2.9f, 0.05f), new(0.86f, 3.7f, 0.05f), 0.01f);
        }

        mesh.Transform = Matrix4x4.Identity;
    }

    private sealed class Turning : Component
    {
        protected override void Update() =>
            Object.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, (float)(World.Clock.Time * 0.6 % MathF.Tau));
    }
}
