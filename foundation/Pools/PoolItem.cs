using Borvane.Engine;
using WQZ.Utility.AssetSystem;

namespace WQZ.Utility.Pool;

/// <summary>Pools that are filled together.</summary>
[Flags]
public enum PoolGroup
{
    /// <summary>The objects of a match.</summary>
    Group1 = 1,

    /// <summary>The objects of the menus.</summary>
    Group2 = 2,
    Group3 = 4,
    Group4 = 8,
    Group5 = 16,
    Group6 = 32,
    Group7 = 64,
    Group8 = 128,
    All = 255,
}

/// <summary>A template whose objects are pooled.</summary>
public sealed class PoolItem
{
    public AssetObjectReference AssetReference = new("");

    /// <summary>Whether the objects are created when the pools are filled, not on first use.</summary>
    public bool ForceLoad;

    /// <summary>How many objects are created in advance.</summary>
    public int PoolCount = PoolManager.DEFAULT_POOL_COUNT;

    public PoolGroup PoolGroup = PoolGroup.Group1;
}

/// <summary>Marks a template as one to be pooled.</summary>
public sealed class ItemToPool : Component
{
    public bool ForceLoad { get; private set; }

    public int PoolCount { get; private set; } = PoolManager.DEFAULT_POOL_COUNT;

    public PoolGroup PoolGroup { get; init; } = PoolGroup.Group1;

    public void SetForceLoad(bool forceLoad) => ForceLoad = forceLoad;

    public void SetPoolCount(int poolCount) => PoolCount = poolCount;
}
