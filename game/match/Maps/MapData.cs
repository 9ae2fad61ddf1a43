namespace Borvane.Game.Match.Maps;

/// <summary>A place to fight in: what stands where, and what the ground is made of. Its id is the scene's name.</summary>
public sealed class MapData : DataAsset
{
    /// <summary>Metres from edge to edge of what is laid out; the middle is at 0, 0.</summary>
    public float Size = 180;

    /// <summary>Metres from edge to edge of what can be walked on, if nothing stands there.</summary>
    public float Field = 120;

    /// <summary>Grass lies where none of these does.</summary>
    public List<GroundPatch> Ground = [];

    public List<MapPiece> Pieces = [];
}

/// <summary>A path through points, a disc around one, or with an extent a square.</summary>
public sealed class GroundPatch
{
    public GroundKind Kind;

    /// <summary>Metres to the east and to the north.</summary>
    public List<Vector2> Points = [];

    /// <summary>From rim to rim: of the path, or of the disc if there is one point only.</summary>
    public float Width = 4;

    /// <summary>How far a square reaches to the east and to the north, in whole.</summary>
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
