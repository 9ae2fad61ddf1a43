namespace Borvane.Game.Match.Maps;

/// <summary>Water that runs from point to point between sandy banks. Characters can't cross it.</summary>
public sealed class River : MapPiece
{
    private static readonly (float Place, Color Color)[] Depths =
    [
        (-0.5f, Color.Hex(0xC9B78A)), (-0.46f, Color.Hex(0x8CC7C4)), (-0.36f, Color.Hex(0x4FA9BF)), (-0.12f, Color.Hex(0x2F86AE)),
        (0.12f, Color.Hex(0x2B7FA8)), (0.36f, Color.Hex(0x4BA5BC)), (0.46f, Color.Hex(0x8CC7C4)), (0.5f, Color.Hex(0xC9B78A)),
    ];

    public List<Vector2> Points = [];

    public float Width = 12;

    protected override Model Model => ModelOf((nameof(River), Width, string.Join(' ', Points)), Draw);

    internal override void AddGround(GroundBuilder ground) =>
        ground.Path(GroundKind.Earth, Width + 3, [.. Points]);

    protected override void AddShapes(SceneObject place)
    {
        for (var i = 0; i + 1 < Points.Count; i++)
            Block(MapLine.AddSide(place, Points[i], Points[i + 1]), 0, 0, Vector2.Distance(Points[i], Points[i + 1]) + 1, 0.6f, Width);
    }

    protected override void Draw(MeshBuilder mesh)
    {
        mesh.Kind = MeshKind.Water;
        var before = 0;
        for (var i = 0; i < Points.Count; i++)
        {
            var along = Vector2.Normalize(Points[Math.Min(i + 1, Points.Count - 1)] - Points[Math.Max(i - 1, 0)]);
            var across = new Vector2(-along.Y, along.X) * Width;
            var first = mesh.VertexCount;
            foreach (var (place, color) in Depths)
            {
                var at = Points[i] + across * place;
                mesh.Surface = new(Gloss: (byte)(MathF.Abs(place) < 0.48f ? 255 : 0));
                mesh.Vertex(new(at.X, 0.05f - MathF.Abs(place) * 0.08f, at.Y), Vector3.UnitY, color);
            }

            for (var lane = 0; i > 0 && lane + 1 < Depths.Length; lane++)
                mesh.Quad(before + lane, before + lane + 1, first + lane + 1, first + lane);

            before = first;
        }
    }
}
