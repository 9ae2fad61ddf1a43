using Borvane.Game.Core;

namespace Borvane.Client.Inventory;

/// <summary>Crafts what a blueprint describes, which may be the next level of a perk.</summary>
public interface IBlueprintCraftingViewModel
{
    /// <summary>Emits true once the player has seen the result, and false if the player declines.</summary>
    IObservable<bool> Show(InventoryItem blueprint);
}
