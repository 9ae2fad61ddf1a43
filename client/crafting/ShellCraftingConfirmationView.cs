using Borvane.Client.Inventory;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;
using Borvane.Game.Core;

namespace Borvane.Client.Crafting;

/// <summary>
/// Asks before crafting shells. If their price changes during the question, it says so, and waits until the new price is known.
/// </summary>
public sealed class ShellCraftingConfirmationView : Component, IConfirmationView
{
    private const string PRICE_COLOR_PARAM = "PRICE_COLOR";
    private const string SPRITE_NAME_PARAM = "SPRITE_NAME";
    private const string QUANTITY_PARAM = "QUANTITY";
    private const string TIME_REMAINING_PARAM = "TIME_REMAINING";

    private readonly CompositeDisposable disposables = [];
    private readonly InventoryItemViewModel itemViewModel = new();

    /// <summary>Says the price, with a small picture of fragments.</summary>
    public required Label Description { get; init; }

    public required Label Timer { get; init; }

    public required InventoryItemView InventoryItemView { get; init; }

    public required Label InsufficientFragmentsText { get; init; }

    public required Label PriceChangeText { get; init; }

    public IReadOnlyReactiveProperty<ItemQuantity>? UpgradeCost => null;

    public void Show(CraftingConfirmationPopupViewModel confirmationViewModel)
    {
        CleanUp();
        if (confirmationViewModel.Options.CraftingViewModel is not ShellCraftingViewModel crafting)
            return;

        var model = crafting.ShellCraftingModel;
        ShowShells(crafting);
        ShowPrice(Color.White, "Fragments");
        model.FragmentPriceChange.Skip(1).Listen(this, disposables, change =>
        {
            if (change > 0)
                ShowPrice(BondingCurveView.PriceIncreaseColor, "Fragments_up");
            else
                ShowPrice(BondingCurveView.PriceDecreaseColor, "Fragments_down");
        });
        crafting.TotalFragmentCost.CombineLatest(model.RequiredInventoryItem, static (cost, fragments) => (cost, fragments)).Listen(this, disposables, latest =>
        {
            Description.Set(QUANTITY_PARAM, $"{latest.cost}");
            InsufficientFragmentsText.Object.IsActive = !(latest.fragments?.Quantity >= latest.cost);
        });
        crafting.CanCraft.Listen(this, disposables, canCraft => confirmationViewModel.CanCraft.Value = canCraft);
        model.ShellPriceTimeRemainingToRefresh.Listen(this, disposables, seconds =>
        {
            Timer.Set(TIME_REMAINING_PARAM, $"{seconds}");
            confirmationViewModel.ShowLoading.Value = seconds < 1;
        });
        FollowChanges(model);
    }

    public void CleanUp() => disposables.Clear();

    /// <summary>Lets texts contain pictures by name, as the description does.</summary>
    protected override void Created() => World.View.FindPicture = ItemPictures.FindNamed;

    protected override void Destroyed() => disposables.Dispose();

    private void ShowShells(ShellCraftingViewModel crafting)
    {
        var shell = ShellCraftingViewModel.Read(crafting.BlueprintItem.Value!).Shell;
        var count = (uint)crafting.ShellCraftingModel.CraftQuantity.Value;
        var rarities = ServiceLocator.Resolve<IItemRarityClientRepository>();
        itemViewModel.SetItem(null, shell, InventoryItemViewModel.QuantityFormat.XPrefix, count, 0, 0, rarities);
        InventoryItemView.UpdateView(itemViewModel);
        InventoryItemView.SetLevelEnabled(false);
    }

    private void ShowPrice(Color color, string picture)
    {
        Description.Set(PRICE_COLOR_PARAM, $"{color}"[1..7]);
        Description.Set(SPRITE_NAME_PARAM, picture);
    }

    private void FollowChanges(ShellCraftingModel model)
    {
        PriceChangeText.Object.IsActive = false;
        model.ShellPriceTimeRemainingToRefresh.Pairwise().Listen(this, disposables, seconds =>
        {
            if (seconds.Current < 1)
                PriceChangeText.Object.IsActive = false;
            else if (seconds.Previous < 1)
                PriceChangeText.Object.IsActive = true;
        });
        model.CurrentFragmentPrice.Pairwise().Listen(this, disposables, price =>
        {
            var isChanged = price.Previous != price.Current;
            PriceChangeText.Term = isChanged
                ? ScriptTerms.ui_crafting_shell_confirmation_price_change
                : ScriptTerms.ui_crafting_shell_confirmation_price_unchanged;
            PriceChangeText.Color = isChanged ? Palette.Honey : Palette.Soft;
        });
    }
}
