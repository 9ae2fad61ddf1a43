using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Platform.Inventory;

namespace Borvane.Client.Inventory;

/// <summary>What the player owns, tab by tab.</summary>
public sealed partial class InventoryViewModel(Navigator navigator)
{
    public Navigator Navigator { get; } = navigator;

    /// <summary>A cell for each owned item.</summary>
    public IReadOnlyReactiveProperty<IReadOnlyList<InventoryItemViewModel>> InventoryItems { get; } = new ReactiveProperty<IReadOnlyList<InventoryItemViewModel>>([]);

    public ReactiveProperty<InventoryTab> CurrentTab { get; } = new();

    public ReactiveProperty<InventoryItemViewModel?> SelectedInventoryItem { get; } = new();

    /// <summary>Says why the backend changed nothing about what a hero wears.</summary>
    public IObservable<Unit> ShowEquipmentErrorPopup(EquipmentStatus status) => throw new NotImplementedException($"{status}");

    public IObservable<Unit> ShowInsufficientCurrencyPopup(ItemData? currency, int quantity) => throw new NotImplementedException($"{quantity} {currency?.Id}");
}
