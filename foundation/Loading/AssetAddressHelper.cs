using System.Reactive.Linq;
using Borvane.Engine;

namespace WQZ.Utility.AssetSystem;

/// <summary>Says under which name something is loaded.</summary>
public static class AssetAddressHelper
{
    /// <summary>The name under which the program loads the scene; fails when it has no such scene.</summary>
    public static IObservable<string> GetAddressOf(this AssetScene reference) => Observable.Defer(() =>
        World.Current.Options.Scenes.Any(scene => scene.Name == reference.SceneName)
            ? Observable.Return(reference.SceneName)
            : Observable.Throw<string>(new KeyNotFoundException($"The program has no scene '{reference.SceneName}'.")));
}
