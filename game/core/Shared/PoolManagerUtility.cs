namespace Borvane.Game.Core;

/// <summary>Fills pools anew, and gives objects back to them.</summary>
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

    /// <summary>Gives an object back to its pool; one without a pool is destroyed.</summary>
    public static void ReleasePooledObject(SceneObject sceneObject)
    {
        if (sceneObject.TryGet(out PooledSceneObject? pooled))
            pooled.OnRelease();
        else
            sceneObject.Destroy();
    }
}
