namespace Borvane.Game.Core;

/// <summary>What a character carries in a match.</summary>
public sealed class InventoryConfig : DataAsset
{
    /// <summary>How many weapons a character carries.</summary>
    [Stored]
    public int TotalInventorySlots { get; private set; }
}
