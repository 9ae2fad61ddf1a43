namespace Borvane.Client.Match.Texts;

/// <summary>The icons and texts of a gadget.</summary>
public sealed class GadgetUiData : AbilityUiData
{
    /// <summary>The model for the lobby.</summary>
    [Stored]
    public AssetObjectReference? MenuVisualAsset { get; private set; }
}
