namespace Borvane.Game.Match.Maps;

/// <summary>A wooden bridge across a river, from south to north. Its middle has fallen in.</summary>
public sealed class Bridge : MapPiece
{
    private const float Length = 15;

    protected override void AddShapes(SceneObject place) => Block(place, 0, 0, 3.8f, 1.4f, Length);

    protected override void Draw(MeshBuilder mesh)
    {
        for (var plank = 0u; plank < 30; plank++)
        {
            // The planks in the middle are missing, and those next to the gap sag.
            var z = Length / 2 - (plank + 0.5f) * Length / 30;
            var isGone = plank is > 10 and < 17;
            if (isGone)
                continue;

            mesh.Color = Color.Hex(0xA9743F).Shade(0.85f + 0.25f * MeshBuilder.Noise(61, plank));
            var sag = plank is 9 or 10 or 17 ? 0.25f : 0;
            mesh.Transform = Matrix4x4.CreateRotationY(0.06f * (MeshBuilder.Noise(62, plank) - 0.5f)) * Matrix4x4.CreateTranslation(0, 0.42f - sag, z);
            mesh.Box(Vector3.Zero, new(3.2f, 0.12f, 0.44f), 0.03f);
        }

        mesh.Transform = Matrix4x4.Identity;
        mesh.Color = Color.Hex(0x7A5235);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            foreach (var (from, to) in (ReadOnlySpan<(float, float)>)[(7.4f, 2.4f), (-1.2f, -7.4f)])
            {
                mesh.Rod(new(side * 1.5f, 1.2f, from), new(side * 1.5f, 1.2f, to), 0.07f);
                mesh.Rod(new(side * 1.5f, 0.3f, from), new(side * 1.5f, 0.3f, to), 0.12f);
                for (var post = 0; post < 3; post++)
                    mesh.Box(new(side * 1.5f, 0.6f, from + (to - from) * post / 2), new(0.2f, 1.5f, 0.2f));
            }
        }

        // Boards nailed across one end.
        mesh.Color = Color.Hex(0xC8503E);
        mesh.Rod(new(-1.5f, 0.7f, 7.2f), new(1.5f, 1.25f, 7.2f), 0.09f);
        mesh.Rod(new(-1.5f, 1.25f, 7.3f), new(1.5f, 0.7f, 7.3f), 0.09f);
    }
}
