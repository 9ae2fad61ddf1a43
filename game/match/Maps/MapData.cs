namespace Borvane.Game.Match.Maps;

/// <summary>A map: its ground and the pieces that stand on it. Its id is the scene's name.</summary>
public sealed class MapData : DataAsset
{
    /// <summary>The length of each side of the map in metres. The middle is at 0, 0.</summary>
    public float Size = 180;

    /// <summary>The length of each side of the walkable area in metres.</summary>
    public float Field = 120;

    /// <summary>Patches of earth, stone and so on. Everywhere else is grass.</summary>
    public List<GroundPatch> Ground = [];

    public List<MapPiece> Pieces = [];
}

/// <summary>A path through several points, a disc around a single one, or a rectangle if it has an extent.</summary>
public sealed class GroundPatch
{
    public GroundKind Kind;

    /// <summary>Metres to the east and to the north.</summary>
    public List<Vector2> Points = [];

    /// <summary>The width of the path, or the diameter of the disc.</summary>
    public float Width = 4;

    /// <summary>The size of the rectangle, to the east and to the north.</summary>
    public Vector2 Extent;

    internal void AddTo(GroundBuilder ground)
    {
        if (Extent != Vector2.Zero)
            ground.Square(Kind, Points[0], Extent);
        else if (Points.Count == 1)
            ground.Disc(Kind, Points[0], Width / 2);
        else
            ground.Path(Kind, Width, [.. Points]);
    }
}
