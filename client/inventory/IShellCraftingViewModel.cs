using Borvane.Game.Core;

namespace Borvane.Client.Inventory;

/// <summary>Crafts shells from fragments.</summary>
public interface IShellCraftingViewModel
{
    /// <summary>Emits true once the player has seen the result, and false if the player declines.</summary>
    IObservable<bool> Show(InventoryItem blueprint);
}
