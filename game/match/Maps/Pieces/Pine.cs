namespace Borvane.Game.Match.Maps;

/// <summary>A pine: tall and dark, for the edges of a map.</summary>
public sealed class Pine : MapPiece
{
    protected override void AddShapes(SceneObject place) => Post(place, 0.3f, 3);

    protected override void Draw(MeshBuilder mesh)
    {
        mesh.Color = Color.Hex(0x6B472F);
        mesh.Fade = new(0, 1, 0.7f);
        mesh.Cylinder(Vector3.Zero, 1.2f, 0.24f, 0.17f, 7);
        mesh.Surface = new(Sway: 140);
        mesh.Fade = Fade.None;
        for (var tier = 0; tier < 4; tier++)
        {
            mesh.Color = Color.Lerp(Color.Hex(0x2C6E56), Color.Hex(0x58A06A), tier / 3f);
            DrawTier(mesh, new(0, 0.75f + tier * 0.88f, 0), 1.50f - tier * 0.33f, 1.45f - tier * 0.10f, (uint)(Variant + tier * 7));
        }
    }

    /// <summary>Draws a cone with a jagged rim.</summary>
    private static void DrawTier(MeshBuilder mesh, Vector3 foot, float width, float height, uint seed)
    {
        const int sides = 11;
        var color = mesh.Color;
        var top = foot + new Vector3(0, height, 0);
        var turn = MeshBuilder.Noise(seed, 99) * MathF.Tau;
        Vector3 Rim(int side)
        {
            var (sin, cos) = MathF.SinCos(turn + side * MathF.Tau / sides / 2);
            var isPoint = side % 2 == 0;
            var reach = width * (isPoint ? 1 : 0.80f) * (0.94f + 0.12f * MeshBuilder.Noise(seed, (uint)(side % (sides * 2))));
            return foot + new Vector3(cos * reach, isPoint ? -0.10f : 0.12f, sin * reach);
        }

        for (var side = 0; side < sides * 2; side++)
        {
            var (a, b) = (Rim(side), Rim(side + 1));
            var outwards = Vector3.Normalize((a + b) / 2 - foot with { Y = (a.Y + b.Y) / 2 });
            var facing = Vector3.Normalize(outwards + new Vector3(0, width / height, 0));
            var tone = color.Shade(0.92f + 0.16f * MeshBuilder.Noise(seed, (uint)side + 50));
            mesh.Triangle(mesh.Vertex(a, facing, tone.Shade(1.06f)), mesh.Vertex(b, facing, tone.Shade(1.06f)), mesh.Vertex(top, facing, tone.Shade(0.82f)));
            int Under(Vector3 point, float shade) => mesh.Vertex(point, -Vector3.UnitY, tone.Shade(shade));
            mesh.Triangle(Under(a, 0.5f), Under(b, 0.5f), Under(foot + new Vector3(0, 0.25f, 0), 0.4f));
        }
    }
}
