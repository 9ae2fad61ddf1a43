namespace Borvane.Game.Core;

/// <summary>Refills pools and returns objects to them.</summary>
public static class PoolManagerUtility
{
    /// <summary>Empties the pools and fills others. A program without pools does nothing.</summary>
    public static void RefillPools(PoolGroup poolGroup)
    {
        if (!PoolManager.HasInstance)
            return;

        PoolManager.Instance.CleanupPool();
        PoolManager.Instance.InstantiatePool(poolGroup);
    }

    /// <summary>Returns an object to its pool. An object without a pool is destroyed.</summary>
    public static void ReleasePooledObject(SceneObject sceneObject)
    {
        if (sceneObject.TryGet(out PooledSceneObject? pooled))
            pooled.OnRelease();
        else
            sceneObject.Destroy();
    }
}
