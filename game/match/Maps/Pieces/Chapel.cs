namespace Borvane.Game.Match.Maps;

/// <summary>The nave of a chapel: walls of pale stone and tall windows.</summary>
public sealed class Chapel : House
{
    protected override void DrawChimney(MeshBuilder mesh, Vector3 place)
    {
    }

    protected override void DrawPanel(MeshBuilder mesh, float from, float to)
    {
        var center = (from + to) / 2;
        mesh.Color = Color.Hex(0xE4D8C2);
        mesh.Box(new(center, Height / 2, 0), new(to - from, Height, Thickness), 0);
        mesh.Color = Stone;
        mesh.Box(new(center, 0.25f, -0.04f), new(to - from, 0.5f, Thickness + 0.14f), 0.04f);
        foreach (var edge in (ReadOnlySpan<float>)[from, to])
            mesh.Box(new(edge, 1.05f, -0.12f), new(0.42f, 2.1f, 0.42f), 0.08f);

        if (to - from < 1.9f)
            return;

        mesh.Box(new(center, 1.4f, 0), new(0.86f, 1.7f, Thickness + 0.08f), 0.03f);
        mesh.Color = Color.Hex(0xFFCF7A);
        mesh.Surface = new(Glow: 70, Gloss: 255);
        mesh.Box(new(center, 1.4f, 0), new(0.56f, 1.42f, Thickness + 0.12f), 0.01f);
        mesh.Color = Color.Hex(0x5B4A3C);
        mesh.Surface = default;
        mesh.Box(new(center, 1.5f, 0), new(0.62f, 0.06f, Thickness + 0.16f), 0.01f);
        mesh.Box(new(center, 1.4f, 0), new(0.06f, 1.44f, Thickness + 0.16f), 0.01f);
    }
}
