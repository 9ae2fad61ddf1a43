using Borvane.Game.Core;

namespace Borvane.Client.Inventory;

/// <summary>The materials that a blueprint takes, and how much of them the player has.</summary>
public sealed class BlueprintRequirementsViewModel : InventoryItemsViewModel
{
    public ReactiveProperty<BlueprintData?> BlueprintItemData { get; } = new();

    public override void Activate(CompositeDisposable disposables) => BlueprintItemData.WhereNotNull()
        .CombineLatest(InventoryRepository.Inventory, static (blueprint, owned) => (blueprint, owned))
        .Listen(this, disposables, latest =>
        {
            ReleaseInventoryItemViewModelInstances();
            var cells = new List<InventoryItemViewModel>();
            foreach (var requirement in latest.blueprint.Requirements)
            {
                var owned = latest.owned.FirstOrDefault(item => item.ItemData == requirement.ItemData);
                var cell = InventoryItemViewModelPool.Get();
                cell.SetItem(
                    owned,
                    requirement.ItemData,
                    InventoryItemViewModel.QuantityFormat.QuantityOverTargetQuantity,
                    (uint)(owned?.Quantity ?? 0),
                    requirement.Quantity,
                    0,
                    ItemRarityClientRepository);
                cells.Add(cell);
            }

            ItemViewModels.Value = cells;
        });
}
