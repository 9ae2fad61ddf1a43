namespace Borvane.Game.Core;

public static class PoolManagerUtility
{
    /// <summary>Gives an object back to its pool; one without a pool is destroyed.</summary>
    public static void ReleasePooledObject(SceneObject sceneObject)
    {
        if (sceneObject.TryGet(out PooledSceneObject? pooled))
            pooled.OnRelease();
        else
            sceneObject.Destroy();
    }
}
