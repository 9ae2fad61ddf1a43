using Borvane.Client.Inventory;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;

namespace Borvane.Client.Crafting;

/// <summary>
/// Asks before crafting from a blueprint, and checks whether there is enough of everything, including the chosen coolant.
/// </summary>
public abstract class BlueprintConfirmationView : Component, IConfirmationView
{
    private readonly CompositeDisposable disposables = [];

    public required Label Title { get; init; }

    public required Label ErrorMessageTitle { get; init; }

    public virtual IReadOnlyReactiveProperty<ItemQuantity>? UpgradeCost => null;

    public void Show(CraftingConfirmationPopupViewModel confirmationViewModel)
    {
        CleanUp();
        if (confirmationViewModel.Options.CraftingViewModel is not BlueprintCraftingViewModel crafting)
            return;

        confirmationViewModel.ShowLoading.Value = false;
        var coolant = crafting.SelectedSuccessRateModifierItemCount.Value;
        var cell = coolant > 0 ? TakeCell(crafting) : null;
        var materials = crafting.RequiredInventoryItems.CombineLatest(crafting.OwnedSuccessRateModifierItemCount, static (cells, owned) => (cells, owned));
        materials.Listen(this, disposables, latest =>
        {
            if (latest.cells is null)
                return;

            var list = latest.cells.ToList();
            if (cell is not null && crafting.SuccessRateModifier.Value is { } modifier)
            {
                const InventoryItemViewModel.QuantityFormat format = InventoryItemViewModel.QuantityFormat.QuantityOverTargetQuantity;
                cell.SetItem(modifier.Item, modifier.ItemData!, format, (uint)latest.owned, (uint)coolant, 0, Rarities);
                list.Add(cell);
            }

            confirmationViewModel.CanCraft.Value = list.TrueForAll(material => material.Quantity >= material.TargetQuantity);
            ShowMaterials(crafting, list);
        });
        confirmationViewModel.CanCraft.Listen(this, disposables, ShowMessages);
        disposables.Add(Disposable.Create(ReleaseMaterials));
    }

    public void CleanUp() => disposables.Clear();

    protected static IItemRarityClientRepository Rarities => ServiceLocator.Resolve<IItemRarityClientRepository>();

    protected abstract void ShowMaterials(BlueprintCraftingViewModel crafting, IReadOnlyList<InventoryItemViewModel> materials);

    protected virtual void ReleaseMaterials()
    {
    }

    protected virtual void ShowMessages(bool canCraft)
    {
        ErrorMessageTitle.Object.IsActive = !canCraft;
        ErrorMessageTitle.Term = ScriptTerms.ui_blueprint_crafting_materials_error_title_1;
        Title.Term = canCraft ? ScriptTerms.ui_blueprint_crafting_confirmation_title : ScriptTerms.ui_blueprint_crafting_materials_error_title_2;
    }

    /// <summary>Takes a cell from the pool until the question is answered.</summary>
    protected InventoryItemViewModel TakeCell(BlueprintCraftingViewModel crafting)
    {
        crafting.InventoryItemViewModelPool.Get(out var cell).AddTo(disposables);
        return cell;
    }

    protected override void Destroyed() => disposables.Dispose();
}

/// <summary>Lists the materials that will be used up.</summary>
public sealed class BlueprintCraftingConfirmationView : BlueprintConfirmationView
{
    public required InventoryItemViewLayoutGroup MaterialsRequiredGroup { get; init; }

    public required Label ErrorMessageFooter { get; init; }

    protected override void ShowMaterials(BlueprintCraftingViewModel crafting, IReadOnlyList<InventoryItemViewModel> materials) =>
        MaterialsRequiredGroup.UpdateInstances(BlueprintCraftingView.WithoutRecipe(materials, crafting), 0);

    protected override void ReleaseMaterials() => MaterialsRequiredGroup.Dispose();

    protected override void ShowMessages(bool canCraft)
    {
        base.ShowMessages(canCraft);
        ErrorMessageFooter.Object.IsActive = !canCraft;
        ErrorMessageFooter.Term = ScriptTerms.ui_blueprint_crafting_materials_error_footer;
    }
}

/// <summary>Shows the perk, and what it does before and after the upgrade. The button shows the price.</summary>
public sealed class PerkCraftingConfirmationView : BlueprintConfirmationView
{
    private readonly ReactiveProperty<ItemQuantity> upgradeCost = new();
    private readonly InventoryItemViewModel itemViewModel = new();

    public required InventoryItemView InventoryItemView { get; init; }

    public required CraftingUpgradeInfoView UpgradeInfoView { get; init; }

    public override IReadOnlyReactiveProperty<ItemQuantity> UpgradeCost => upgradeCost;

    protected override void ShowMaterials(BlueprintCraftingViewModel crafting, IReadOnlyList<InventoryItemViewModel> materials)
    {
        crafting.BlueprintItem.Value!.BlueprintData!.TryGetCurrency(out var cost);
        upgradeCost.Value = cost;
        var material = materials.FirstOrDefault(static cell => cell.ItemData!.ItemCollection.CollectionType == CollectionType.Perk);
        if (material is not { ItemData: AbilityItemData perk })
            return;

        itemViewModel.SetItem(null, perk, InventoryItemViewModel.QuantityFormat.None, material.TargetQuantity, 0, 0, Rarities);
        InventoryItemView.UpdateView(itemViewModel);
        InventoryItemView.SetLevelEnabled(true);
        UpgradeInfoView.Initialize(perk);
    }
}
