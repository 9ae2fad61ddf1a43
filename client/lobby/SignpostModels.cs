using Borvane.Client.Ui.Pictures;

namespace Borvane.Client.Lobby;

/// <summary>The signpost's parts, each board hung a little differently.</summary>
internal static class SignpostModels
{
    private const float Step = 0.292f;
    private const float LowestBoard = 0.81f;

    private static readonly (float Turn, float Lean, float Side)[] Hangings =
        [(-5, 1.2f, 0), (4, -1.4f, 0.03f), (-3, 0.9f, -0.02f), (5, -0.8f, 0.02f), (-4, 1.1f, 0)];

    public static float LeanOf(int board) => Hangings[board % Hangings.Length].Lean;

    /// <summary>Where a board hangs, the first at the top.</summary>
    public static (Vector3 Position, Quaternion Rotation) PlaceOf(int board, int count)
    {
        var (turn, lean, side) = Hangings[board % Hangings.Length];
        return (new(side, LowestBoard + (count - 1 - board) * Step, -0.03f), Rotations.FromEuler(new(0, turn, lean)));
    }

    public static Model Post(int boards)
    {
        var mesh = new MeshBuilder();
        var top = LowestBoard + boards * Step;
        mesh.Paint(ToyPaint.DarkWood, 20);
        mesh.Rod(new(-0.16f, 0, 0.07f), new(-0.16f, top - 0.09f, 0.07f), 0.062f, sides: 14);
        mesh.Paint(Color.Hex(0x2F9DA0), 120);
        mesh.Cone(new(-0.16f, top - 0.07f, 0.07f), 0.2f, 0.15f, 14);
        mesh.Paint(Color.Hex(0x9A938A), 0);
        mesh.Blob(new(-0.16f, 0.02f, 0.07f), new(0.24f, 0.12f, 0.22f), 0.15f, 0.8f, 2, 3);
        return new("signpost", mesh.Build());
    }

    public static Model Board(int board)
    {
        var mesh = new MeshBuilder();

        // An extruded shape lies on the ground. Turned upright, its height becomes the thickness of the board.
        mesh.At(Vector3.Zero, new(-90, 0, 0), () =>
        {
            mesh.Paint(Color.Hex(0x9C6334).Shade(0.94f + 0.1f * MeshBuilder.Noise(11, (uint)board)), 20);
            mesh.Extruded([new(-0.62f, -0.122f), new(0.52f, -0.122f), new(0.66f, 0), new(0.52f, 0.122f), new(-0.62f, 0.122f)], -0.03f, 0.06f, 0.016f);
        });
        mesh.Paint(Color.Hex(0x70441F), 0);
        foreach (var y in (ReadOnlySpan<float>)[-0.075f, 0.08f])
            mesh.Box(new(-0.05f, y, -0.0305f), new(1.2f - MathF.Abs(y) * 3, 0.004f, 0.003f), 0.001f);

        mesh.Paint(ToyPaint.Steel.Shade(0.8f), 200);
        foreach (var y in (ReadOnlySpan<float>)[-0.088f, 0.088f])
            mesh.Blob(new(-0.16f, y, -0.034f), new(0.016f, 0.016f, 0.01f), 0, 0, 2);

        return new($"board {board}", mesh.Build());
    }
}
