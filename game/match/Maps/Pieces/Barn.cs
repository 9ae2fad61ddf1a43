namespace Borvane.Game.Match.Maps;

/// <summary>A barn of red boards with white beams.</summary>
public sealed class Barn : House
{
    protected override void DrawChimney(MeshBuilder mesh, Vector3 place)
    {
    }

    protected override void DrawPanel(MeshBuilder mesh, float from, float to)
    {
        var count = (int)MathF.Ceiling((to - from) / 0.34f);
        for (var board = 0; board < count; board++)
        {
            var width = (to - from) / count;
            mesh.Color = Color.Hex(0xB4503A).Shade(0.88f + 0.2f * MeshBuilder.Noise(17, (uint)(board + from * 10 + 500)));
            mesh.Box(new(from + (board + 0.5f) * width, Height / 2, 0), new(width, Height, Thickness - 0.02f), 0.015f);
        }

        mesh.Color = Color.Hex(0xF0E4CE);
        var middle = new Vector3((from + to) / 2, 1.25f, -Thickness / 2);
        var half = new Vector3((to - from) / 2 - 0.15f, 1, 0);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            mesh.Box(middle + half with { X = 0 } * side, new(to - from, 0.16f, 0.1f), 0.02f);
            mesh.Rod(middle + half * new Vector3(-side, -1, 0), middle + half * new Vector3(side, 1, 0), 0.07f, sides: 4);
        }
    }
}
