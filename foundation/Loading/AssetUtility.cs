using System.Reactive.Linq;
using System.Reactive.Subjects;
using Borvane.Engine;
using WQZ.Scene;

namespace WQZ.Utility.AssetSystem;

/// <summary>Loads assets and scenes as observables. Each load starts at the call, and all subscribers share it.</summary>
public static class AssetUtility
{
    /// <summary>Emits the template, at once when it is already loaded.</summary>
    public static IObservable<Template> LoadObservable(this AssetReference reference) => reference.Asset is { } loaded
        ? Observable.Return(loaded)
        : reference.LoadAssetAsync().ToObservable().LastAsync().Select(load => load.Result!);

    /// <summary>Creates an object from the template.</summary>
    public static IObservable<SceneObject> InstantiateObservable(this AssetReference reference)
    {
        var made = new AsyncSubject<SceneObject>();
        reference.LoadObservable().Select(template => World.Current.Instantiate(template)).Subscribe(made);
        return made;
    }

    /// <summary>Loads a scene. Emits the operation at once, each frame, and once more when the scene is loaded.</summary>
    public static IObservable<ISceneOperation> LoadSceneObservable(
        string sceneName,
        SceneLoadMode loadMode = SceneLoadMode.Single,
        bool activateOnLoad = true,
        int priority = 100) =>
        World.Current.Scenes.Load(sceneName, loadMode, activateOnLoad, priority).ToObservable().Select(load => new AssetSystemOperation(load, sceneName));

    /// <inheritdoc cref="LoadSceneObservable(string, SceneLoadMode, bool, int)"/>
    public static IObservable<ISceneOperation> LoadSceneObservable(
        this AssetScene assetScene,
        SceneLoadMode loadMode = SceneLoadMode.Single,
        bool activateOnLoad = true,
        int priority = 100) => LoadSceneObservable(assetScene.SceneName, loadMode, activateOnLoad, priority);
}
