namespace Borvane.Engine;

/// <summary>Names a template that is loaded when it is needed. The state of the load belongs to the reference.</summary>
public class AssetReference(string assetGUID)
{
    private AsyncOperation<Template>? load;

    /// <summary>The template's name.</summary>
    public string AssetGUID { get; } = assetGUID;

    /// <summary>Whether it names anything.</summary>
    public bool RuntimeKeyIsValid => AssetGUID.Length > 0;

    /// <summary>The load that was started and not released; null otherwise.</summary>
    public AsyncOperation<Template>? Operation => load is { IsValid: true } ? load : null;

    /// <summary>The template once it is loaded.</summary>
    public Template? Asset => Operation?.Result;

    /// <summary>Starts the load, or returns the one that was started already.</summary>
    public AsyncOperation<Template> LoadAssetAsync() => Operation ?? (load = World.Current.Assets.LoadTemplate(AssetGUID));

    public void ReleaseAsset()
    {
        load?.Release();
        load = null;
    }

    public override string ToString() => AssetGUID;
}
