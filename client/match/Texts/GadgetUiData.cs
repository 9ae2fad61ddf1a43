namespace Borvane.Client.Match.Texts;

/// <summary>How a gadget looks and reads.</summary>
public sealed class GadgetUiData : AbilityUiData
{
    [Stored]
    private AssetObjectReference? menuVisualAsset;

    /// <summary>As it stands in the lobby.</summary>
    public AssetObjectReference? MenuVisualAsset => menuVisualAsset;
}
