using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;
using static Borvane.Client.Inventory.InventoryItemViewModel;
using AbilityType = Borvane.Protocol.Assets.AbilityType;

namespace Borvane.Client.Inventory;

/// <summary>Shows an item on a cell.</summary>
public class InventoryItemView : Component, IInteractableInventoryItemView
{
    private readonly CompositeDisposable buttonDisposables = [];
    private readonly CompositeDisposable statusDisposables = [];
    private readonly CompositeDisposable redDotDisposables = [];
    private Signs signs;

    /// <summary>The signs for a cell's corner. There is room for one, so the first that applies is shown.</summary>
    [Flags]
    private enum Signs
    {
        New = 1,
        Equipped = 2,
        Upgrade = 4,
        Boost = 8,
    }

    public required ItemCell Cell { get; init; }

    /// <summary>Whether the cell shows the quantity.</summary>
    public bool ShowQuantity { get; init; } = true;

    public InventoryItemViewModel? InventoryItemViewModel { get; private set; }

    public virtual void UpdateView(InventoryItemViewModel cell)
    {
        Cell.Picture = cell.Icon;
        Cell.Signed = cell.ItemData;
        Cell.Rarity = cell.Background;
        InventoryItemViewModel = cell;
        buttonDisposables.Clear();
        redDotDisposables.Clear();
        Cell.Button.GotSelected.Listen(this, buttonDisposables, _ => cell.SelectCommand.Execute());
        Cell.Button.Clicked.Listen(this, buttonDisposables, _ => cell.ClickCommand.Execute());

        var isPercentage = cell.ItemQuantityFormat == QuantityFormat.ReplaceWithPercentage;
        var isCounted = ShowQuantity && (isPercentage || cell.ItemData?.TokenFungibility == TokenFungibility.Fungible);
        Cell.Amount = isCounted ? cell.GetQuantityText() : "";
        Cell.IsEndless = isCounted && cell.IsInfinite;
        Cell.Chance = cell.Percentage > 0 && !isPercentage ? cell.GetPercentageText() : "";
    }

    /// <summary>Marks the item whose details the screen shows.</summary>
    public void SetSelected(bool isSelected) => Cell.IsChosen = isSelected;

    public virtual void SetButtonEnabled(bool isEnabled) => Cell.Button.IsInteractable = isEnabled;

    public virtual void SetStatusIconEnabled(bool isEnabled)
    {
        statusDisposables.Clear();
        if (!isEnabled || !ServiceLocator.TryResolve<IInventoryViewModel>(out var inventory))
            return;

        var loadOut = inventory.InventoryLoadOutModel;
        loadOut.GadgetEquippedCharacterLookup.WhereNotNull()
            .CombineLatest(loadOut.PerkEquippedCharacterLookup.WhereNotNull(), (gadgets, _) => gadgets)
            .Listen(this, statusDisposables, gadgets => Show(
                Signs.Equipped, InventoryItemViewModel?.Item is { } item && (item.IsEquipped || gadgets.ContainsKey(item.InventoryItemId!.Id))));
    }

    /// <summary>Sets whether a new item has a red dot until the player selects it.</summary>
    public void SetRedDotNotificationEnabled(bool isEnabled)
    {
        redDotDisposables.Clear();
        if (!isEnabled || !ServiceLocator.TryResolve<InventoryRedDotNotificationViewModel>(out var dots))
            return;

        var present = dots.InventoryItemRedDotNotificationViewModels.Select(_ => dots.Find(InventoryItemViewModel?.Item?.InventoryItemId?.Id));
        present.Select(dot => dot?.Viewed ?? Observable.Return(true)).Switch().Listen(this, redDotDisposables, isViewed => Show(Signs.New, !isViewed));
        InventoryItemViewModel?.SelectCommand.Listen(
            this, redDotDisposables, _ => dots.Find(InventoryItemViewModel.Item?.InventoryItemId?.Id)?.ViewedCommand.Execute());
    }

    public virtual void SetBackgroundDisabled(bool isDisabled) => Cell.IsBare = isDisabled;

    public virtual void SetLevelEnabled(bool isEnabled) =>
        Cell.Level = isEnabled && InventoryItemViewModel?.ItemData is AbilityItemData { AbilityType: AbilityType.AbilityPerk } perk
            ? PerkLevelView.TextOf(perk)
            : "";

    public virtual void SetShowUpgrade(bool isShown) => Show(Signs.Upgrade, isShown && InventoryItemViewModel?.Item is { } item && CanUpgrade(item));

    public virtual void SetHideQuantity(bool isHidden)
    {
        if (isHidden)
            Cell.Amount = "";
    }

    public virtual void SetBoostEnabled(bool isEnabled) => Show(Signs.Boost, isEnabled);

    /// <summary>Sets whether a check mark shows that there is enough of the item.</summary>
    protected void ShowCheckmark(bool isShown) => Show(Signs.Equipped, isShown);

    protected override void Destroyed()
    {
        buttonDisposables.Dispose();
        statusDisposables.Dispose();
        redDotDisposables.Dispose();
    }

    /// <summary>
    /// Whether the player has the recipe for the next level of a perk, and enough perks for it. The other costs don't count here.
    /// </summary>
    private static bool CanUpgrade(InventoryItem item)
    {
        if (item.IsEquipped
            || item.ItemData is not AbilityItemData { AbilityType: AbilityType.AbilityPerk } perk
            || !ServiceLocator.Resolve<IPerkRepository>().TryGetUpgradeRecipe(perk, out var recipe))
            return false;

        var inventory = ServiceLocator.Resolve<IInventoryRepository>();
        return inventory.FindByItemId(recipe.Id) is InventoryItemBluePrint { BlueprintData: { } owned }
            && owned.Requirements
                .Where(requirement => requirement.ItemData.ItemCollection.CollectionType == CollectionType.Perk)
                .All(requirement => inventory.FindByItemId(requirement.ItemData.Id)?.Quantity >= requirement.Quantity);
    }

    private void Show(Signs sign, bool isShown)
    {
        signs = isShown ? signs | sign : signs & ~sign;
        Cell.Badge = signs.HasFlag(Signs.New) ? CellBadge.New
            : signs.HasFlag(Signs.Equipped) ? CellBadge.Done
            : signs.HasFlag(Signs.Upgrade) ? CellBadge.Upgrade
            : signs.HasFlag(Signs.Boost) ? CellBadge.Boost
            : CellBadge.None;
    }
}

/// <summary>Adds cells that show items.</summary>
public static class ItemViewParts
{
    public static InventoryItemView AddItemView(this Widget into, float size = 96, bool showQuantity = true)
    {
        var cell = into.AddCell(size);
        return cell.Button.Object.Add(new InventoryItemView { Cell = cell, ShowQuantity = showQuantity });
    }
}
