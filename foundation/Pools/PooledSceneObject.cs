using Borvane.Engine;

namespace WQZ.Utility.Pool;

/// <summary>Stands on every object that comes from a pool, and takes it back there.</summary>
public sealed class PooledSceneObject : Component
{
    private ObjectPool<PooledSceneObject> pool = null!;
    private PoolManager poolManager = null!;

    /// <summary>The name of its template.</summary>
    public string Id { get; private set; } = "";

    /// <summary>Whether it waits in its pool.</summary>
    public bool IsRelease { get; private set; }

    public void Initialize(PoolManager poolMgr, string id)
    {
        poolManager = poolMgr;
        pool = poolMgr.Pool[id];
        Id = id;
        poolManager.Enlist(this);
    }

    public void SetActive(bool active)
    {
        Object.IsActive = active;
        IsRelease = !active;
    }

    /// <summary>Gives the object back, if it is out.</summary>
    public void OnRelease()
    {
        if (!IsRelease && !IsDestroyed)
            pool.Release(this);
    }

    /// <summary>Gives the object back, or destroys it when it can't go back.</summary>
    public void OnCleanup()
    {
        OnRelease();
        if (!IsRelease && !IsDestroyed)
            Object.Destroy();
    }

    protected override void Destroyed()
    {
        if (poolManager is { IsDestroyed: false })
            poolManager.Delist(this);
    }
}
