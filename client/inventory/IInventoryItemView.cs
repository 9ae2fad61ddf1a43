namespace Borvane.Client.Inventory;

/// <summary>Shows one item.</summary>
public interface IInventoryItemView
{
    void UpdateView(InventoryItemViewModel cell);
}

/// <summary>Shows one item, with details that a screen may add. They have to be set again after each new item.</summary>
public interface IInteractableInventoryItemView : IInventoryItemView
{
    /// <summary>Whether it can be selected and clicked.</summary>
    void SetButtonEnabled(bool isEnabled);

    /// <summary>Whether to show that a hero wears the item.</summary>
    void SetStatusIconEnabled(bool isEnabled);

    /// <summary>Whether to show only the picture.</summary>
    void SetBackgroundDisabled(bool isDisabled);

    /// <summary>Whether to show the level of a perk.</summary>
    void SetLevelEnabled(bool isEnabled);

    /// <summary>Whether to show that the player can upgrade a perk.</summary>
    void SetShowUpgrade(bool isShown);

    /// <summary>Whether to hide the quantity.</summary>
    void SetHideQuantity(bool isHidden);

    /// <summary>Whether to show that the reward was boosted.</summary>
    void SetBoostEnabled(bool isEnabled);
}
