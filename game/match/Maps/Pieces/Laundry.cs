namespace Borvane.Game.Match.Maps;

/// <summary>
/// Washing on a line between two posts. It hides characters for a moment, but stops neither movement nor shots.
/// </summary>
public sealed class Laundry : MapPiece
{
    private const float Half = 2.3f;

    private static readonly Color[] Cloths =
        [Color.Hex(0xF4EBDA), Color.Hex(0xD8604A), Color.Hex(0xF4EBDA), Color.Hex(0x3F86A8), Color.Hex(0xE8B24A), Color.Hex(0xF4EBDA)];

    protected override void AddShapes(SceneObject place)
    {
        Post(place, 0.12f, 1.9f, -Half);
        Post(place, 0.12f, 1.9f, Half);
    }

    protected override void Draw(MeshBuilder mesh)
    {
        mesh.Color = Color.Hex(0x85592F);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            mesh.Box(new(side * Half, 0.98f, 0), new(0.13f, 1.96f, 0.13f));
            mesh.Box(new(side * Half, 1.84f, 0), new(0.1f, 0.1f, 0.7f), 0.02f);
        }

        mesh.Color = Color.Hex(0xEDE3CF);
        mesh.Rod(new(-Half, 1.84f, 0), new(Half, 1.84f, 0), 0.02f, sides: 4);
        mesh.Surface = new(Sway: 120);
        for (var cloth = 0; cloth < Cloths.Length; cloth++)
        {
            var length = 0.7f + 0.5f * MeshBuilder.Noise(15, (uint)cloth);
            mesh.Color = Cloths[(cloth + Variant) % Cloths.Length];
            mesh.Box(new(-1.85f + cloth * 0.74f, 1.84f - length / 2, 0), new(0.6f, length, 0.05f), 0.02f);
        }
    }
}
