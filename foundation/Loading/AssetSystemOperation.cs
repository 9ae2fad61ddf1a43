using System.Reactive.Linq;
using Borvane.Engine;
using WQZ.Utility;

namespace WQZ.Scene;

/// <summary>The loading or unloading of a scene. A load stays valid until its scene is unloaded.</summary>
public sealed class AssetSystemOperation(AsyncOperation handle, string sceneName) : ISceneOperation
{
    public bool IsDone => handle.IsDone;

    public float Progress => handle.Progress;

    public string SceneName { get; } = sceneName;

    public bool IsValid => handle.IsValid && handle is not SceneLoad { Result.IsLoaded: false };

    public float PercentComplete => IsValid ? handle.Progress : 1;

    public AsyncOperation? ActivateAsync()
    {
        (handle as SceneLoad)?.AllowsActivation = true;
        return handle;
    }

    public IObservable<ISceneOperation> Unload()
    {
        var unload = World.Current.Scenes.Unload(SceneName);
        unload.Completed += _ =>
        {
            handle.Release();
            unload.Release();
        };
        var operation = new AssetSystemOperation(unload, SceneName);
        return unload.ToObservable().StartWith(unload).Select(_ => operation);
    }
}
