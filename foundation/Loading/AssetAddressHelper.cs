using System.Reactive.Linq;
using Borvane.Engine;

namespace WQZ.Utility.AssetSystem;

/// <summary>Says under which name something is loaded, and loads by it.</summary>
public static class AssetAddressHelper
{
    /// <summary>The name under which the program loads the scene; fails when it has no such scene.</summary>
    public static IObservable<string> GetAddressOf(this AssetScene reference) =>
        AddressOf("scene", reference.SceneName, World.Current.Options.Scenes.Any(scene => scene.Name == reference.SceneName));

    /// <summary>The name under which the program loads the template; fails when it has no such template.</summary>
    public static IObservable<string> GetAddressOf(this AssetReference reference) =>
        AddressOf("template", reference.AssetGUID, World.Current.Assets.HasTemplate(reference.AssetGUID));

    /// <summary>
    /// The load of all templates that go by the reference's name and by every key: at once, each frame and at its end.
    /// </summary>
    public static IObservable<AsyncOperation<IReadOnlyList<Template>>> LoadAssetsAsync(this AssetReference assetReference, IEnumerable<string> keys)
    {
        var wanted = keys.ToList();
        return assetReference.GetAddressOf().SelectMany(address => World.Current.Assets.LoadTemplates([.. wanted, address]).ToObservable());
    }

    private static IObservable<string> AddressOf(string kind, string name, bool isThere) => isThere
        ? Observable.Return(name)
        : Observable.Throw<string>(new KeyNotFoundException($"The program has no {kind} '{name}'."));
}
