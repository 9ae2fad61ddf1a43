using Borvane.Engine;

namespace WQZ.Utility.AssetSystem;

/// <summary>A reference to a template that is loaded on demand.</summary>
public sealed class AssetObjectReference(string assetGUID) : AssetReference(assetGUID)
{
    /// <summary>The template once it is loaded.</summary>
    public Template? LoadedObject => Asset;

    /// <summary>Whether a load was started and not released.</summary>
    public bool IsOperationHandleValid => Operation is not null;
}
