namespace Borvane.Game.Core;

public sealed class InventoryConfig : DataAsset
{
    /// <summary>How many weapons a character carries.</summary>
    [Stored]
    private int totalInventorySlots;

    public int TotalInventorySlots => totalInventorySlots;
}
