using Borvane.Client.Inventory;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;
using Borvane.Protocol.Crafting;

namespace Borvane.Client.Crafting;

/// <summary>Crafts shells from fragments, at a price that may change while the popup is open.</summary>
public sealed class ShellCraftingViewModel : CraftingViewModel, IShellCraftingViewModel, IDisposable
{
    private readonly GenericPopupViewModel genericPopupViewModel;
    private readonly ObjectPool<InventoryItemViewModel> inventoryItemViewModelPool = ServiceLocator.Resolve<ObjectPool<InventoryItemViewModel>>();
    private readonly IItemRarityClientRepository itemRarityClientRepository = ServiceLocator.Resolve<IItemRarityClientRepository>();
    private readonly ReactiveProperty<bool> doRefresh = new();
    private readonly ReactiveProperty<InventoryItem?> resultInventoryItem = new();
    private readonly ReactiveProperty<uint> totalFragmentCost;
    private InventoryItemViewModel? resultItem;
    private bool isPriceMissing;

    public ShellCraftingViewModel(
        IRoute popupRoute, Navigator navigator, Navigator subNavigator, Navigator overlayNavigator, GenericPopupViewModel genericPopupViewModel)
        : base(popupRoute, navigator, subNavigator, overlayNavigator)
    {
        this.genericPopupViewModel = genericPopupViewModel;
        ShellCraftingModel = new(inventoryItemViewModelPool);
        totalFragmentCost = new(ShellCraftingModel.CraftQuantity.CombineLatest(
            ShellCraftingModel.CurrentFragmentPrice, static (quantity, price) => (uint)Math.Min(quantity * price, uint.MaxValue)));
        ShowResultInventoryItemInfo = new(resultInventoryItem.Select(static item => item is not null));
        ShowRequiredInventoryItemInfo = new(totalFragmentCost.CombineLatest(
            ShellCraftingModel.RequiredInventoryItem, static (cost, cell) => cost != 0 && cell is not null));
        this.WhenActivated(Activate);
    }

    public ShellCraftingModel ShellCraftingModel { get; }

    /// <summary>Whether a new price is on its way.</summary>
    public IReadOnlyReactiveProperty<bool> IsRefreshing => doRefresh;

    /// <summary>The price of all shells to craft; 0 before there is a price.</summary>
    public IReadOnlyReactiveProperty<uint> TotalFragmentCost => totalFragmentCost;

    /// <summary>Says how many shells the player has.</summary>
    public ReactiveCommand ShowResultInventoryItemInfo { get; }

    /// <summary>Explains fragments.</summary>
    public ReactiveCommand ShowRequiredInventoryItemInfo { get; }

    /// <summary>Returns the only material of a recipe for shells, and its only result.</summary>
    public static (ItemData Fragments, ItemData Shell) Read(InventoryItemBluePrint blueprint) => blueprint.BlueprintData switch
    {
        not { Requirements.Count: 1 } => throw new InvalidOperationException("Shell should only have 1 requirement"),
        not { Results.Count: 1 } => throw new InvalidOperationException("Shell should only have 1 result"),
        var recipe => (recipe.Requirements[0].ItemData, recipe.Results[0].ItemData),
    };

    /// <summary>Says why the price changes.</summary>
    public IObservable<bool> ShowAboutBondingCurvePopup() => WaitFor(genericPopupViewModel.ShowPopUp(
        new()
        {
            Header = ScriptTerms.title_information,
            Title = ScriptTerms.ui_crafting_about_bonding_curve_title,
            Desc = ScriptTerms.ui_crafting_about_bonding_curve_description,
            PopupActions = GenericPopupActions.Close,
            IsLocalized = true,
        },
        SubNavigator));

    public void Dispose()
    {
        ShellCraftingModel.Dispose();
        ReleaseResultItem();
    }

    protected override IEnumerable<Asset> GetCraftingRequestInputItems()
    {
        if (ShellCraftingModel.RequiredInventoryItem.Value?.Item is { } fragments)
            yield return fragments.ToAsset(totalFragmentCost.Value);
    }

    protected override uint GetCraftQuantity() => (uint)ShellCraftingModel.CraftQuantity.Value;

    private void Activate(CompositeDisposable group)
    {
        var model = ShellCraftingModel;
        isPriceMissing = false;
        model.SelectedDuration.Value = BondingCurveIntervalType.Day1;
        model.ActivateCountdown(group);
        BlueprintItem.WhereNotNull().CombineLatest(Inventory.Inventory, static (blueprint, inventory) => (blueprint, inventory))
            .Listen(this, group, latest => SetItems(latest.blueprint, latest.inventory));
        model.ShellPriceTimeRemainingToRefresh.Where(static seconds => seconds < 1)
            .Select(_ => Refresh())
            .SwitchFirst()
            .Listen(this, group, status => Judge(status, group));
        model.SelectedDuration.Skip(1)
            .Select(_ => Ask(model.UpdateBondingCurve))
            .Switch()
            .Where(static status => status == BondingCurveStatus.Failed)
            .Listen(this, group, _ => Complain(group));
        totalFragmentCost
            .CombineLatest(
                model.RequiredInventoryItem,
                doRefresh,
                model.ShellPriceTimeRemainingToRefresh,
                static (cost, fragments, isRefreshing, seconds) => cost != 0 && fragments?.Quantity >= cost && !isRefreshing && seconds > 0)
            .Listen(this, group, canCraft => CanCraft.Value = canCraft);
        ShowResultInventoryItemInfo.Listen(this, group, _ => ExplainShells(group));
        ShowRequiredInventoryItemInfo.Listen(this, group, _ =>
        {
            var cell = model.RequiredInventoryItem.Value!;
            cell.SetTargetQuantity(totalFragmentCost.Value);
            Explain(cell, group);
        });
    }

    private IObservable<BondingCurveStatus> Ask(Func<string, string, IObservable<BondingCurveStatus>> update)
    {
        var (fragments, shell) = Read(BlueprintItem.Value!);
        return update(fragments.Id, shell.Id);
    }

    private IObservable<BondingCurveStatus> Refresh() => Observable.Defer(() =>
    {
        doRefresh.Value = true;
        return Observable.Defer(() => Ask(ShellCraftingModel.UpdateBondingCurveAndPrice)).Finally(() => doRefresh.Value = false);
    });

    /// <summary>
    /// The request is repeated each second. Only the first failure is shown, as the player could do nothing but close errors
    /// otherwise.
    /// </summary>
    private void Judge(BondingCurveStatus status, CompositeDisposable group)
    {
        var wasMissing = isPriceMissing;
        isPriceMissing = status == BondingCurveStatus.Failed;
        if (isPriceMissing && !wasMissing)
            Complain(group);
    }

    private void Complain(CompositeDisposable group) =>
        ErrorMessageHelper.ShowErrorMessage(ScriptTerms.ui_crafting_service_request_bonding_curve_error).Listen(this, group, static _ => { });

    private void SetItems(InventoryItemBluePrint blueprint, IReadOnlyList<InventoryItem> inventory)
    {
        var (fragments, shell) = Read(blueprint);
        ShellCraftingModel.ReleaseInventoryItemViewModel();
        ShellCraftingModel.RequiredInventoryItem.Value = TakeCell(
            inventory.FirstOrDefault(item => item.ItemData == fragments),
            fragments,
            InventoryItemViewModel.QuantityFormat.TargetQuantityOverQuantity,
            totalFragmentCost.Value);
        resultInventoryItem.Value = inventory.FirstOrDefault(item => item.ItemData == shell);
    }

    private void ExplainShells(CompositeDisposable group)
    {
        ReleaseResultItem();
        var shells = resultInventoryItem.Value!;
        resultItem = TakeCell(shells, shells.ItemData!, InventoryItemViewModel.QuantityFormat.XPrefix, 0);
        Explain(resultItem, group, ScriptTerms.ui_crafting_shell_owned_shells);
    }

    private InventoryItemViewModel TakeCell(InventoryItem? item, ItemData data, InventoryItemViewModel.QuantityFormat format, uint target)
    {
        var cell = inventoryItemViewModelPool.Get();
        cell.SetItem(item, data, format, (uint)(item?.Quantity ?? 0), target, 0, itemRarityClientRepository);
        return cell;
    }

    private void ReleaseResultItem()
    {
        if (resultItem is not { } cell)
            return;

        resultItem = null;
        inventoryItemViewModelPool.Release(cell);
    }
}

/// <summary>Makes the view model of the screen for shells.</summary>
public sealed class ShellCraftingViewModelProvider : CraftingViewModelProvider<ShellCraftingViewModel, IShellCraftingViewModel>
{
    public required GenericPopupViewModelProvider GenericPopupViewModelProvider { get; init; }

    protected override ShellCraftingViewModel Make() =>
        new(PopUpRoute, Navigator, SubNavigator.ViewModel, OverlayNavigator.ViewModel, GenericPopupViewModelProvider.ViewModel);

    protected override void Destroyed()
    {
        base.Destroyed();
        ViewModel.Dispose();
    }
}
