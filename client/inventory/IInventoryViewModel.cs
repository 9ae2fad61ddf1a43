namespace Borvane.Client.Inventory;

/// <summary>What the inventory is divided into.</summary>
public enum InventoryTab
{
    Gadgets = 0,
    Crafting = 1,
    Parts = 2,
    Crates = 3,
    Perks = 4,
}

/// <summary>Several tabs at once.</summary>
[Flags]
public enum InventoryTabFlag
{
    Gadgets = 1,
    Crafting = 2,
    Parts = 4,
    Crates = 8,
    Perks = 16,
}

/// <summary>The way into the inventory from other screens.</summary>
public interface IInventoryViewModel
{
    /// <summary>Who wears what. The hero that it is about is set before a tab is shown.</summary>
    InventoryLoadOutModel InventoryLoadOutModel { get; }

    /// <summary>Shows everything, for the hero who goes into the next match.</summary>
    void ShowDefaultTab();

    /// <summary>Shows one tab, without some others.</summary>
    void ShowTab(InventoryTab tab, InventoryTabFlag tabsToDisable);
}
