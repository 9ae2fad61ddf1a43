using Borvane.Engine;
using WQZ.Utility;

namespace WQZ.Scene;

/// <summary>
/// An operation on a scene that needs no release. Without an <see cref="AsyncOperation"/> there was nothing to do, so it is done.
/// </summary>
public class Operation(string sceneName, AsyncOperation? operation = null) : ISceneOperation
{
    public virtual bool IsDone => operation?.IsDone ?? true;

    public virtual float Progress => operation?.Progress ?? 1;

    public string SceneName { get; } = sceneName;

    public bool IsValid => false;

    public float PercentComplete => 1;

    public AsyncOperation? ActivateAsync()
    {
        (operation as SceneLoad)?.AllowsActivation = true;
        return operation;
    }

    public IObservable<ISceneOperation> Unload() => World.Current.Scenes.Unload(SceneName).AsObservableWithProgressUpdates(SceneName);
}
