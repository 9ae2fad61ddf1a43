namespace Borvane.Client.Inventory;

/// <summary>Shows one item.</summary>
public interface IInventoryItemView
{
    void UpdateView(InventoryItemViewModel cell);
}

/// <summary>Shows one item, with details that a screen may add. They have to be set again after each new item.</summary>
public interface IInteractableInventoryItemView : IInventoryItemView
{
    /// <summary>Sets whether it can be selected and clicked.</summary>
    void SetButtonEnabled(bool isEnabled);

    /// <summary>Shows or hides the sign that a hero wears the item.</summary>
    void SetStatusIconEnabled(bool isEnabled);

    /// <summary>Hides everything but the picture, or shows it again.</summary>
    void SetBackgroundDisabled(bool isDisabled);

    /// <summary>Shows or hides the level of a perk.</summary>
    void SetLevelEnabled(bool isEnabled);

    /// <summary>Shows or hides the sign that the player can upgrade a perk.</summary>
    void SetShowUpgrade(bool isShown);

    /// <summary>Hides the quantity, or shows it again.</summary>
    void SetHideQuantity(bool isHidden);

    /// <summary>Shows or hides the sign that the reward was boosted.</summary>
    void SetBoostEnabled(bool isEnabled);
}
