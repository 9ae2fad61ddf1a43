using Borvane.Game.Core;

namespace Borvane.Client.Inventory;

/// <summary>The content of a table of random rewards: the quantity and the probability of each item.</summary>
public sealed class RangeDropTableItemsViewModel : InventoryItemsViewModel
{
    private readonly List<DropTableItemProbability> craftingDropTableItemProbabilities = [];

    public ReactiveProperty<RangeDropTable?> RangeDropTable { get; } = new();

    public override void Activate(CompositeDisposable disposables) => RangeDropTable.WhereNotNull().Listen(this, disposables, table =>
    {
        ReleaseInventoryItemViewModelInstances();
        craftingDropTableItemProbabilities.Clear();
        table.GetDropTableItemProbabilities(craftingDropTableItemProbabilities, 1);
        ItemViewModels.Value = [.. craftingDropTableItemProbabilities.Select(each =>
        {
            var cell = InventoryItemViewModelPool.Get();
            cell.SetItem(
                null, each.ItemData, InventoryItemViewModel.QuantityFormat.XPrefix, (uint)each.Range.Min, 0, each.Probability * 100, ItemRarityClientRepository);
            return cell;
        })];
    });

    public override void Dispose()
    {
        base.Dispose();
        craftingDropTableItemProbabilities.Clear();
    }
}
