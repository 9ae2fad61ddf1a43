using Borvane.Client.Heroes;
using Borvane.Game.Core;

namespace Borvane.Client.Inventory;

/// <summary>Asks whether a hero should equip an item, which another hero may have to give away.</summary>
public interface IEquipGadgetPopupViewModel
{
    /// <param name="equippedToCharacter">The hero that wears the item now; null if none does.</param>
    IObservable<bool> Show(
        InventoryItem gadgetItem, HeroRosterProfileViewModel? equippedToCharacter, HeroRosterProfileViewModel? targetCharacter, string descLocalizationKey);

    /// <inheritdoc cref="Show"/>
    IObservable<bool> ShowPerkPopup(
        InventoryItem gadgetItem,
        HeroRosterProfileViewModel? equippedToCharacter,
        HeroRosterProfileViewModel? targetCharacter,
        string descLocalizationKey,
        ItemQuantity cost);
}
