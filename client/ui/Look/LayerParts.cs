namespace Borvane.Client.Ui.Look;

/// <summary>Adds layers.</summary>
public static class LayerParts
{
    /// <summary>Adds a layer that fills its parent, above everything that the parent already contains.</summary>
    public static Stack AddLayer(this Widget into, string? name = null) => into.Add(new Stack { Width = Length.Fill, Height = Length.Fill }, name);
}
