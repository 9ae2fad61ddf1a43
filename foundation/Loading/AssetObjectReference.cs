using Borvane.Engine;

namespace WQZ.Utility.AssetSystem;

/// <summary>Names the template of something that is seen, and is loaded when it is needed.</summary>
public sealed class AssetObjectReference(string assetGUID) : AssetReference(assetGUID)
{
    /// <summary>The template once it is loaded.</summary>
    public Template? LoadedObject => Asset;

    /// <summary>Whether a load was started and not released.</summary>
    public bool IsOperationHandleValid => Operation is not null;
}
