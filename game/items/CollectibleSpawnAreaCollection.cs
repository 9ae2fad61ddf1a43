namespace Borvane.Game.Items;

/// <summary>Where a map's pick-ups lie, and how many of each there may be.</summary>
public sealed class CollectibleSpawnAreaCollection : DropAreaCollection<CollectibleSpawnArea, CollectibleData>
{
    [Stored]
    private List<GlobalSpawnProperty> globalSpawnProperties = [];

    public IReadOnlyList<GlobalSpawnProperty> GlobalSpawnProperties => globalSpawnProperties;

    public string Name => AssetName;
}

/// <summary>A place where pick-ups lie.</summary>
public sealed class CollectibleSpawnArea : DropArea<CollectibleData>
{
    public string analyticCollectibleSpawnLocation = "";

    public CollectibleSpawnArea()
    {
    }

    public CollectibleSpawnArea(DropTableCollection dropTableCollection) => DropTableCollection = dropTableCollection;
}

/// <summary>How many pick-ups of some kinds a whole map gets.</summary>
public struct GlobalSpawnProperty
{
    public List<CollectibleData> Collectibles;
    public int Min;
    public int Max;
}
