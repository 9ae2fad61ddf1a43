namespace Borvane.Game.Match.Maps;

/// <summary>Sacks of flour, leaning on each other.</summary>
public sealed class Sacks : MapPiece
{
    protected override void AddShapes(SceneObject place) => Block(place, 0, 0, 1.5f, 0.85f, 1);

    protected override void Draw(MeshBuilder mesh)
    {
        mesh.Fade = new(0, 0.8f, 0.7f);
        ReadOnlySpan<Vector3> sacks = [new(-0.42f, 0.36f, 0.05f), new(0.35f, 0.36f, 0.12f), new(-0.02f, 0.30f, -0.30f), new(0.02f, 0.86f, 0.1f)];
        for (var i = 0; i < sacks.Length; i++)
        {
            var isLying = i == 3;
            mesh.Color = Color.Hex(0xDCC9A4).Shade(0.88f + 0.18f * MeshBuilder.Noise(12, (uint)i));
            mesh.Cushion(sacks[i], isLying ? new(0.84f, 0.36f, 0.56f) : new(0.62f, 0.74f, 0.54f), 0.18f);
            mesh.Color = Color.Hex(0x9C7A4A);
            if (!isLying)
                mesh.Cylinder(sacks[i] + new Vector3(0, 0.34f, 0), 0.14f, 0.10f, 0.16f, 7);
        }
    }
}
