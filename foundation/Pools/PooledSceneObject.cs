using Borvane.Engine;

namespace WQZ.Utility.Pool;

/// <summary>A component of every pooled object, which returns it to its pool.</summary>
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

    /// <summary>Returns the object to its pool, if it is in use.</summary>
    public void OnRelease()
    {
        if (!IsRelease && !IsDestroyed)
            pool.Release(this);
    }

    /// <summary>Returns the object to its pool, or destroys it when it can't go back.</summary>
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
