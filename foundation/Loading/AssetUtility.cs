using System.Reactive.Linq;
using System.Reactive.Subjects;
using Borvane.Engine;
using WQZ.Scene;

namespace WQZ.Utility.AssetSystem;

/// <summary>Loads as streams. Each starts at the call, and every subscriber watches that one load.</summary>
public static class AssetUtility
{
    /// <summary>The template, at once when it is loaded already.</summary>
    public static IObservable<Template> LoadObservable(this AssetReference reference) => reference.Asset is { } loaded
        ? Observable.Return(loaded)
        : reference.LoadAssetAsync().ToObservable().LastAsync().Select(load => load.Result!);

    /// <summary>A new object of the template.</summary>
    public static IObservable<SceneObject> InstantiateObservable(this AssetReference reference)
    {
        var made = new AsyncSubject<SceneObject>();
        reference.LoadObservable().Select(template => World.Current.Instantiate(template)).Subscribe(made);
        return made;
    }

    /// <summary>The load at once, each frame, and once more when the scene is there.</summary>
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
