namespace Borvane.Game.Match.Maps;

/// <summary>The fountain in the middle of a market: a wide basin, a bowl above it, and water that runs over.</summary>
public sealed class Fountain : MapPiece
{
    private const float Radius = 3.1f;

    protected override Model Model => ModelOf(nameof(Fountain), Draw, DrawWater);

    protected override void AddShapes(SceneObject place)
    {
        Post(place, Radius, 0.9f);
        Post(place, 0.6f, 3);
    }

    protected override void Draw(MeshBuilder mesh)
    {
        mesh.Color = Color.Hex(0xBDB3A4);
        mesh.Fade = new(0, 0.8f, 0.66f);
        mesh.Turned(Vector3.Zero, [
            new(0, 0), new(Radius + 0.15f, 0), new(Radius + 0.15f, 0.14f), new(Radius - 0.05f, 0.20f), new(Radius - 0.05f, 0.66f),
            new(Radius + 0.10f, 0.72f), new(Radius + 0.10f, 0.88f), new(Radius - 0.36f, 0.88f), new(Radius - 0.36f, 0.5f), new(0, 0.5f)], 16);

        // Posts divide the rim.
        mesh.Color = Color.Hex(0xA2978A);
        for (var post = 0; post < 8; post++)
        {
            var (sin, cos) = MathF.SinCos(post * MathF.Tau / 8 + MathF.PI / 16);
            mesh.Cylinder(new(cos * (Radius - 0.1f), 0, sin * (Radius - 0.1f)), 1.02f, 0.26f, 0.24f, 8, 0.06f);
        }

        mesh.Fade = Fade.None;
        mesh.Color = Color.Hex(0xC8BFAF);
        mesh.Turned(new(0, 0.4f, 0), [
            new(0, 0), new(0.62f, 0), new(0.46f, 0.30f), new(0.30f, 0.50f), new(0.28f, 1.05f), new(0.50f, 1.20f),
            new(1.32f, 1.46f), new(1.40f, 1.58f), new(1.26f, 1.58f), new(0.9f, 1.46f), new(0, 1.46f)], 14);
        mesh.Turned(new(0, 1.8f, 0), [new(0, 0), new(0.24f, 0), new(0.14f, 0.55f), new(0.30f, 0.70f), new(0.30f, 0.80f), new(0, 0.92f)], 10);

        // Jets of water from the bowl into the basin, each with a ring where it lands.
        mesh.Color = Color.Hex(0xBFE6F2);
        mesh.Surface = new(Gloss: 255);
        for (var thread = 0; thread < 6; thread++)
        {
            var (sin, cos) = MathF.SinCos(thread * MathF.Tau / 6);
            mesh.Rod(new(cos * 1.36f, 1.95f, sin * 1.36f), new(cos * 1.75f, 0.66f, sin * 1.75f), 0.06f, 0.10f, 6);
            mesh.Cylinder(new(cos * 1.75f, 0.62f, sin * 1.75f), 0.03f, 0.34f, sides: 10);
        }
    }

    private static void DrawWater(MeshBuilder mesh)
    {
        mesh.Kind = MeshKind.Water;
        mesh.Color = Color.Hex(0x2F9AC4);
        mesh.Surface = new(Gloss: 255);
        mesh.Cylinder(new(0, 0.55f, 0), 0.08f, Radius - 0.38f, sides: 16);
        mesh.Cylinder(new(0, 1.86f, 0), 0.06f, 1.22f, sides: 14);
    }
}
