namespace Borvane.Game.Match.Maps;

/// <summary>A garden fence, chest-high.</summary>
public sealed class Fence : MapLine
{
    protected override float Stretch => 2;

    protected override float Thickness => 0.18f;

    protected override float Height => 1;

    protected override void Draw(MeshBuilder mesh, uint look)
    {
        mesh.Fade = new(0, 0.7f, 0.72f);
        mesh.Color = Color.Hex(0xD9C29A);
        for (var post = 0; post < 5; post++)
            mesh.Box(new(-0.8f + post * 0.4f, 0.48f + 0.03f * (post % 2), 0), new(0.15f, 0.98f, 0.07f), 0.03f);

        mesh.Color = Color.Hex(0xB89A6C);
        mesh.Box(new(0, 0.30f, 0.06f), new(2.04f, 0.11f, 0.06f), 0.02f);
        mesh.Box(new(0, 0.70f, 0.06f), new(2.04f, 0.11f, 0.06f), 0.02f);
    }
}
