using Borvane.Client.Heroes;
using Borvane.Game.Core;

namespace Borvane.Client.Inventory;

/// <summary>Asks whether a hero is to get something, and from whom.</summary>
public interface IEquipGadgetPopupViewModel
{
    /// <param name="equippedToCharacter">Who has it now; none if nobody has.</param>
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
