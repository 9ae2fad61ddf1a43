using Borvane.Client.Inventory;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;

namespace Borvane.Client.Crafting;

/// <summary>
/// Crafts from a blueprint, or upgrades a perk. That may fail. Coolant raises the chance of success, up to the blueprint's limit.
/// </summary>
public sealed class BlueprintCraftingViewModel : CraftingViewModel, IBlueprintCraftingViewModel
{
    private readonly BlueprintPossibleOutcomesViewModel blueprintPossibleOutcomesViewModel = new();
    private readonly BlueprintRequirementsViewModel blueprintRequirementsViewModel = new();
    private readonly IItemRarityClientRepository itemRarityClientRepository = ServiceLocator.Resolve<IItemRarityClientRepository>();
    private readonly CompositeDisposable requiredInventoryItemsDisposables = [];
    private readonly ReactiveProperty<Color> titleTextColor = new(Color.White);
    private readonly ReactiveProperty<float> baseSuccessRate = new();
    private readonly ReactiveProperty<float> cappedSuccessRate = new();
    private readonly ReactiveProperty<float> successRate = new();
    private readonly ReactiveProperty<InventoryItemViewModel?> successRateModifier = new();
    private readonly ReactiveProperty<int> owned = new();
    private readonly ReactiveProperty<int> most = new();
    private readonly ReactiveProperty<int> selected = new();

    public BlueprintCraftingViewModel(IRoute popupRoute, Navigator navigator, Navigator subNavigator, Navigator overlayNavigator)
        : base(popupRoute, navigator, subNavigator, overlayNavigator)
    {
        IncrementSuccessRateModifierItemCount = new(most.CombineLatest(owned, selected, static (most, owned, selected) => Math.Min(most, owned) > selected));
        DecrementSuccessRateModifierItemCount = new(selected.Select(static selected => selected != 0));
        IncrementSuccessRateModifierItemCount.Subscribe(this, _ => selected.Value++);
        DecrementSuccessRateModifierItemCount.Subscribe(this, _ => selected.Value--);
        this.WhenActivated(Activate);
    }

    public ObjectPool<InventoryItemViewModel> InventoryItemViewModelPool { get; } = ServiceLocator.Resolve<ObjectPool<InventoryItemViewModel>>();

    /// <summary>The possible results, with their probabilities.</summary>
    public IReadOnlyReactiveProperty<IReadOnlyList<InventoryItemViewModel>?> CraftingSuccessPossibleOutcomes =>
        blueprintPossibleOutcomesViewModel.InventoryItemViewModels;

    /// <summary>The materials, and how much of them the player has.</summary>
    public IReadOnlyReactiveProperty<IReadOnlyList<InventoryItemViewModel>?> RequiredInventoryItems => blueprintRequirementsViewModel.InventoryItemViewModels;

    public IReadOnlyReactiveProperty<Color> TitleTextColor => titleTextColor;

    /// <summary>In percent, like the next two.</summary>
    public IReadOnlyReactiveProperty<float> SuccessRate => successRate;

    /// <summary>Without coolant.</summary>
    public IReadOnlyReactiveProperty<float> BaseSuccessRate => baseSuccessRate;

    public IReadOnlyReactiveProperty<float> CappedSuccessRate => cappedSuccessRate;

    /// <summary>
    /// The coolant for this blueprint, with the quantity that is not selected. Null if the blueprint takes none.
    /// </summary>
    public IReadOnlyReactiveProperty<InventoryItemViewModel?> SuccessRateModifier => successRateModifier;

    public IReadOnlyReactiveProperty<int> OwnedSuccessRateModifierItemCount => owned;

    public IReadOnlyReactiveProperty<int> SelectedSuccessRateModifierItemCount => selected;

    public ReactiveCommand IncrementSuccessRateModifierItemCount { get; }

    public ReactiveCommand DecrementSuccessRateModifierItemCount { get; }

    protected override (CraftingType Type, string OkTerm) Kind => BlueprintItem.Value?.BlueprintData?.RecipeType == RecipeType.RecipePerk
        ? (CraftingType.Perk, ScriptTerms.btn_upgrade)
        : (CraftingType.Blueprint, ScriptTerms.btn_craft);

    protected override IEnumerable<Asset> GetCraftingRequestInputItems()
    {
        foreach (var cell in RequiredInventoryItems.Value ?? [])
        {
            if (cell.Item is not null)
                yield return cell.Item.ToAsset(cell.TargetQuantity);
        }

        if (selected.Value > 0 && successRateModifier.Value?.Item is { } modifier)
            yield return modifier.ToAsset((uint)selected.Value);
    }

    private void Activate(CompositeDisposable group)
    {
        owned.Value = selected.Value = 0;
        BlueprintItem.Select(static item => item?.BlueprintData).Listen(this, group, SetBlueprint);
        blueprintPossibleOutcomesViewModel.Activate(group);
        blueprintRequirementsViewModel.Activate(group);
        RequiredInventoryItems.Listen(this, group, cells =>
        {
            requiredInventoryItemsDisposables.Clear();
            foreach (var cell in cells ?? [])
                cell.SetOnClicked(clicked => Explain(clicked, group)).AddTo(requiredInventoryItemsDisposables);
        });
        RequiredInventoryItems
            .CombineLatest(owned, selected, static (cells, owned, selected) =>
                owned >= selected && cells?.All(cell => cell.Quantity >= cell.TargetQuantity) == true)
            .Listen(this, group, canCraft => CanCraft.Value = canCraft);
        BlueprintItem.WhereNotNull().CombineLatest(Inventory.Inventory, static (item, inventory) => (item.BlueprintData!.SuccessRateModifierItems, inventory))
            .Where(static latest => latest.SuccessRateModifierItems.Count == 1)
            .Listen(this, group, latest => SetModifier(latest.SuccessRateModifierItems[0], latest.inventory, group));
        baseSuccessRate
            .CombineLatest(cappedSuccessRate, owned, successRateModifier, selected, static (_, _, _, _, _) => Unit.Default)
            .Listen(this, group, _ => UpdateRate());
        most.CombineLatest(selected, static (most, selected) => selected > most).DistinctUntilChanged().WhereTrue().Listen(this, group, _ => ResetCount(group));
        selected.Listen(this, group, count =>
        {
            if (successRateModifier.Value is not { } cell)
                return;

            cell.SetQuantity(owned.Value - count);
            successRateModifier.SetValueAndForceNotify(cell);
        });
        group.Add(Disposable.Create(End));
    }

    private void SetBlueprint(BlueprintData? blueprint)
    {
        blueprintPossibleOutcomesViewModel.BlueprintItemData.Value = blueprintRequirementsViewModel.BlueprintItemData.Value = blueprint;
        baseSuccessRate.Value = blueprint?.SuccessRate ?? 0;
        cappedSuccessRate.Value = blueprint?.CappedSuccessRate ?? 0;
        if (blueprint is not null && itemRarityClientRepository.TryGetValue(blueprint.Rarity, out var rarity))
            titleTextColor.Value = rarity.TextColor;
    }

    private void SetModifier(ItemData modifier, IReadOnlyList<InventoryItem> inventory, CompositeDisposable group)
    {
        var item = inventory.FirstOrDefault(item => item.ItemData == modifier);
        owned.Value = item?.Quantity ?? 0;
        var cell = successRateModifier.Value;
        if (cell is null)
        {
            cell = InventoryItemViewModelPool.Get();
            cell.SetOnClicked(clicked => Explain(clicked, group)).AddTo(group);
        }

        var left = (uint)Math.Max(0, owned.Value - selected.Value);
        cell.SetItem(item, modifier, InventoryItemViewModel.QuantityFormat.XPrefix, left, 0, 0, itemRarityClientRepository);
        successRateModifier.SetValueAndForceNotify(cell);
    }

    private void UpdateRate()
    {
        var step = (successRateModifier.Value?.ItemData as PartsData)?.CraftingFailureReduction ?? 0;
        var room = cappedSuccessRate.Value - baseSuccessRate.Value;
        most.Value = step > 0 && room > 0 ? Math.Min(owned.Value, (int)MathF.Ceiling(room / step)) : 0;
        successRate.Value = selected.Value == 0 ? baseSuccessRate.Value : MathF.Min(baseSuccessRate.Value + step * selected.Value, cappedSuccessRate.Value);
    }

    /// <summary>
    /// Deselects all coolant, as more is selected than the player can use now. Tells the player first, unless another popup is open.
    /// </summary>
    private void ResetCount(CompositeDisposable group)
    {
        if (SubNavigator.CurrentRoute.Value is not null
            || successRateModifier.Value is not { } cell
            || !ServiceLocator.TryResolve<CraftingItemCountResetItemViewModel>(out var alert))
        {
            selected.Value = 0;
            return;
        }

        WaitFor(alert.Show(cell, SubNavigator)).Listen(this, group, _ => selected.Value = 0);
    }

    private void End()
    {
        blueprintPossibleOutcomesViewModel.Dispose();
        blueprintRequirementsViewModel.Dispose();
        requiredInventoryItemsDisposables.Clear();
        if (successRateModifier.Value is not { } cell)
            return;

        successRateModifier.Value = null;
        InventoryItemViewModelPool.Release(cell);
    }
}

/// <summary>Makes the view model of a screen that crafts from blueprints. There is one for blueprints, and one for perks.</summary>
public sealed class BlueprintCraftingViewModelProvider : CraftingViewModelProvider<BlueprintCraftingViewModel, IBlueprintCraftingViewModel>
{
    protected override BlueprintCraftingViewModel Make() => new(PopUpRoute, Navigator, SubNavigator.ViewModel, OverlayNavigator.ViewModel);
}
