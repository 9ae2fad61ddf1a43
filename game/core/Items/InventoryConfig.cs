namespace Borvane.Game.Core;

/// <summary>What a character carries in a match.</summary>
public sealed class InventoryConfig : DataAsset
{
    /// <summary>How many weapons a character carries.</summary>
    [Stored]
    private int totalInventorySlots;

    public int TotalInventorySlots => totalInventorySlots;
}
