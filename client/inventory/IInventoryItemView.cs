namespace Borvane.Client.Inventory;

/// <summary>Shows one item.</summary>
public interface IInventoryItemView
{
    void UpdateView(InventoryItemViewModel cell);
}

/// <summary>Shows one item, and what else a screen wants to say about it. Say it again after each new item.</summary>
public interface IInteractableInventoryItemView : IInventoryItemView
{
    /// <summary>Whether it can be selected and clicked.</summary>
    void SetButtonEnabled(bool isEnabled);

    /// <summary>Whether it says that a hero wears the item.</summary>
    void SetStatusIconEnabled(bool isEnabled);

    /// <summary>Leaves only the picture.</summary>
    void SetBackgroundDisabled(bool isDisabled);

    /// <summary>Whether it says how good a perk is.</summary>
    void SetLevelEnabled(bool isEnabled);

    /// <summary>Whether it says that the player has what makes a perk better.</summary>
    void SetShowUpgrade(bool isShown);

    /// <summary>Takes the quantity away.</summary>
    void SetHideQuantity(bool isHidden);

    /// <summary>Whether it says that the reward was raised.</summary>
    void SetBoostEnabled(bool isEnabled);
}
