using Borvane.Client.Shop;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Platform.Inventory;

namespace Borvane.Client.Inventory;

/// <content>Shows errors about a hero's equipment.</content>
public sealed partial class InventoryViewModel
{
    /// <summary>Shows why the backend has not changed a hero's equipment.</summary>
    public IObservable<Unit> ShowEquipmentErrorPopup(EquipmentStatus status)
    {
        if (status == EquipmentStatus.InsufficientCurrency && !InventoryLoadOutModel.HasRequiredEquipCost(out var currency, out var missing))
            return ShowInsufficientCurrencyPopup(currency, missing);

        return ErrorMessageHelper.ShowErrorMessage(status switch
        {
            EquipmentStatus.InsufficientSlot => ScriptTerms.ui_inventory_insufficient_slot,
            EquipmentStatus.InvalidCurrencyType => ScriptTerms.ui_inventory_invalid_currency_type,
            EquipmentStatus.EquipFailed => ScriptTerms.ui_inventory_equip_failed,
            EquipmentStatus.UnequipFailed => ScriptTerms.ui_inventory_unequip_failed,
            _ => ScriptTerms.ui_inventory_service_general_error,
        });
    }

    public IObservable<Unit> ShowInsufficientCurrencyPopup(ItemData? currency, int quantity) => currency is null
        ? Observable.Return(Unit.Default)
        : ServiceLocator.Resolve<ShopAlertPopupViewModel>().Show(currency, quantity);
}
