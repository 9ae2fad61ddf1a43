using Borvane.Game.Core;

namespace Borvane.Client.Inventory;

/// <summary>Makes whatever a blueprint describes, a better perk among it.</summary>
public interface IBlueprintCraftingViewModel
{
    /// <summary>Gives the player's answer.</summary>
    IObservable<bool> Show(InventoryItem blueprint);
}
