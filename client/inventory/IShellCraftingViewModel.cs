using Borvane.Game.Core;

namespace Borvane.Client.Inventory;

/// <summary>Makes shells from fragments.</summary>
public interface IShellCraftingViewModel
{
    /// <summary>Gives the player's answer.</summary>
    IObservable<bool> Show(InventoryItem blueprint);
}
