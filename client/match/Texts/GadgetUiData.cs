namespace Borvane.Client.Match.Texts;

/// <summary>How a gadget looks and reads.</summary>
public sealed class GadgetUiData : AbilityUiData
{
    /// <summary>As it stands in the lobby.</summary>
    [Stored]
    public AssetObjectReference? MenuVisualAsset { get; private set; }
}
