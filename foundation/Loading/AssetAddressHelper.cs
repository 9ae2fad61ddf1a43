using System.Reactive.Linq;
using Borvane.Engine;

namespace WQZ.Utility.AssetSystem;

/// <summary>Resolves the names under which scenes and templates are loaded.</summary>
public static class AssetAddressHelper
{
    /// <summary>Emits the name under which the scene is loaded; fails when there is no such scene.</summary>
    public static IObservable<string> GetAddressOf(this AssetScene reference) =>
        AddressOf("scene", reference.SceneName, World.Current.Options.Scenes.Any(scene => scene.Name == reference.SceneName));

    /// <summary>Emits the name under which the template is loaded; fails when there is no such template.</summary>
    public static IObservable<string> GetAddressOf(this AssetReference reference) =>
        AddressOf("template", reference.AssetGUID, World.Current.Assets.HasTemplate(reference.AssetGUID));

    /// <summary>
    /// Loads all templates that match the reference's name and every key. Emits the operation at once, each frame and when it is
    /// done.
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
