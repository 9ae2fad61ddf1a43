namespace Borvane.Client.Ui.Look;

/// <summary>Adds layers.</summary>
public static class LayerParts
{
    /// <summary>As large as what it stands in, and over all that is there already.</summary>
    public static Stack AddLayer(this Widget into, string? name = null) => into.Add(new Stack { Width = Length.Fill, Height = Length.Fill }, name);
}
