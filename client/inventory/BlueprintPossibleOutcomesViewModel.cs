using Borvane.Game.Core;

namespace Borvane.Client.Inventory;

/// <summary>The possible results of a blueprint, with their probabilities.</summary>
public sealed class BlueprintPossibleOutcomesViewModel : InventoryItemsViewModel
{
    private readonly List<DropTableItemProbability> craftingDropTableItemProbabilities = [];

    public ReactiveProperty<BlueprintData?> BlueprintItemData { get; } = new();

    public override void Activate(CompositeDisposable disposables) => BlueprintItemData.WhereNotNull().Listen(this, disposables, blueprint =>
    {
        ReleaseInventoryItemViewModelInstances();
        craftingDropTableItemProbabilities.Clear();
        foreach (var result in blueprint.Results)
            result.ItemData.AddOutcomes(craftingDropTableItemProbabilities);

        ItemViewModels.Value = [.. craftingDropTableItemProbabilities.Select(each => InventoryItemViewModelPool.GetOutcome(each, ItemRarityClientRepository))];
    });

    public override void Dispose()
    {
        base.Dispose();
        craftingDropTableItemProbabilities.Clear();
    }
}

/// <summary>Lists the possible results of blueprints and crates, and makes cells for them.</summary>
internal static class Outcomes
{
    /// <summary>Adds all that a table may yield, or the item itself, which is certain.</summary>
    public static void AddOutcomes(this ItemData result, List<DropTableItemProbability> outcomes)
    {
        if (result is RangeDropTable table)
            table.GetDropTableItemProbabilities(outcomes, 1);
        else
            outcomes.Add(new(result, 1, new()));
    }

    public static InventoryItemViewModel GetOutcome(
        this ObjectPool<InventoryItemViewModel> pool, in DropTableItemProbability outcome, IItemRarityClientRepository rarities)
    {
        var cell = pool.Get();
        cell.SetItem(null, outcome.ItemData, InventoryItemViewModel.QuantityFormat.ReplaceWithPercentage, 0, 0, outcome.Probability * 100, rarities);
        return cell;
    }
}
