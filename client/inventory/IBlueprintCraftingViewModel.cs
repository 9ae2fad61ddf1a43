using Borvane.Game.Core;

namespace Borvane.Client.Inventory;

/// <summary>Crafts what a blueprint describes, which may be the next level of a perk.</summary>
public interface IBlueprintCraftingViewModel
{
    /// <summary>Gives the player's answer.</summary>
    IObservable<bool> Show(InventoryItem blueprint);
}
