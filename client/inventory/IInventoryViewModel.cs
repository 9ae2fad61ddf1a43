namespace Borvane.Client.Inventory;

/// <summary>The tabs of the inventory.</summary>
public enum InventoryTab
{
    Gadgets = 0,
    Crafting = 1,
    Parts = 2,
    Crates = 3,
    Perks = 4,
}

/// <summary>A set of tabs.</summary>
[Flags]
public enum InventoryTabFlag
{
    Gadgets = 1,
    Crafting = 2,
    Parts = 4,
    Crates = 8,
    Perks = 16,
}

/// <summary>Opens the inventory from other screens.</summary>
public interface IInventoryViewModel
{
    /// <summary>The equipment of the heroes. Set the hero that it is about before showing a tab.</summary>
    InventoryLoadOutModel InventoryLoadOutModel { get; }

    /// <summary>Opens the inventory with all tabs, for the hero of the next match.</summary>
    void ShowDefaultTab();

    /// <summary>Opens the inventory at a tab, and hides some others.</summary>
    void ShowTab(InventoryTab tab, InventoryTabFlag tabsToDisable);
}
