using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;
using static Borvane.Client.Inventory.InventoryItemDetailsViewModel;
using static Borvane.Client.Inventory.InventoryLoadOutModel;

namespace Borvane.Client.Inventory;

/// <summary>A button with a price.</summary>
public sealed record PricedButton(Button Button, Label Caption, Picture Icon, Label Price);

/// <summary>Shows the details of the selected item.</summary>
public sealed class InventoryItemDetailsView : Component
{
    private const int HighestPerkLevel = 5;

    private readonly ReactiveProperty<bool> canBeUpgraded = new();

    /// <summary>The widgets about the selected item.</summary>
    public required Widget OnItemSelectedActive { get; init; }

    /// <summary>Shown while no item is selected.</summary>
    public required Widget OnItemSelectedInactive { get; init; }

    public required Label ItemName { get; init; }

    public required Label ItemRarity { get; init; }

    public required RarityGlow Glow { get; init; }

    public required InventoryItemView ItemView { get; init; }

    public required Label Description { get; init; }

    public required Widget StatsContainer { get; init; }

    public required IReadOnlyList<InventoryItemStatUi> StatUi { get; init; }

    public required Widget TradableAsset { get; init; }

    public required Widget StatusMessageParent { get; init; }

    public required Label StatusMessageText { get; init; }

    public required InventoryItemView StatusMessageHeroView { get; init; }

    public required Button CallToActionButton { get; init; }

    public required Label CallToActionButtonText { get; init; }

    /// <summary>Replaces <see cref="CallToActionButton"/> for perks, which have a price.</summary>
    public required PricedButton CallToEquipToggleButton { get; init; }

    public required PricedButton CallToUpgradeButton { get; init; }

    public required Button InfoButton { get; init; }

    public required Button ItemActionInfoButton { get; init; }

    public required Button ItemAction2InfoButton { get; init; }

    /// <summary>Shows the details until the group is disposed.</summary>
    public void Initialize(InventoryItemDetailsViewModel details, CompositeDisposable disposables)
    {
        var selection = details.SelectedItemViewModel.CombineLatest(details.CurrentTab, static (cell, tab) => (Cell: cell, Tab: tab));
        selection.Listen(this, disposables, latest => ShowItem(latest.Cell, latest.Tab));
        details.ItemRarityClient.Listen(this, disposables, ShowRarity);
        details.DetailsType.Listen(this, disposables, type =>
        {
            Description.Object.IsActive = type == ItemDetailsType.Description;
            StatsContainer.Object.IsActive = type == ItemDetailsType.Stats;
        });
        details.DescriptionLocalizationKey.WhereNotEmpty().Listen(this, disposables, term => Description.Term = term);
        details.ItemStats.Listen(this, disposables, stats => ShowStats(stats, details.MinPoints));
        details.Status.CombineLatest(details.CurrentTab, static (status, tab) => (status, tab))
            .Listen(this, disposables, latest => ShowStatus(latest.status, latest.tab));
        details.SelectedEquipmentEquippedToHeroViewModel.WhereNotNull().Listen(this, disposables, StatusMessageHeroView.UpdateView);
        selection
            .CombineLatest(
                details.GadgetAction,
                details.PerkUpgradeCost,
                details.PerkEquipCost,
                static (latest, action, upgrade, equip) => (tab: latest.Tab, action, upgrade, equip))
            .Listen(this, disposables, latest => ShowActions(latest.tab, MainTerm(latest.tab, latest.action), latest.upgrade, latest.equip));
        details.CurrentTab.CombineLatest(canBeUpgraded, static (tab, can) => tab == InventoryTab.Perks && can)
            .Listen(this, disposables, isShown => CallToUpgradeButton.Button.Object.IsActive = isShown);
        details.HasInfo.Listen(this, disposables, hasInfo => InfoButton.Object.IsActive = hasInfo);
        BindCommands(details, disposables);
    }

    /// <summary>Selects the first button that can be used on the item, if there is one.</summary>
    public void SelectAction()
    {
        foreach (var button in (ReadOnlySpan<Button>)[CallToActionButton, CallToEquipToggleButton.Button, CallToUpgradeButton.Button, InfoButton])
        {
            if (!button.Reacts)
                continue;

            World.Selection.Select(button.Object);
            return;
        }
    }

    private void BindCommands(InventoryItemDetailsViewModel details, CompositeDisposable disposables)
    {
        details.ItemActionCommand.BindTo(CallToActionButton).AddTo(disposables);
        details.ItemActionCommand.BindTo(CallToEquipToggleButton.Button).AddTo(disposables);
        details.ItemActionCommand2.BindTo(CallToUpgradeButton.Button).AddTo(disposables);
        details.ItemInfoCommand.BindTo(InfoButton).AddTo(disposables);
        foreach (var (command, button) in new[] { (details.ItemActionInfoCommand, ItemActionInfoButton), (details.ItemAction2InfoCommand, ItemAction2InfoButton) })
        {
            command.BindTo(button).AddTo(disposables);
            command.CanExecute.Listen(this, disposables, can => button.Object.IsActive = can);
        }
    }

    private void ShowItem(InventoryItemViewModel? cell, InventoryTab tab)
    {
        // A tab that was just opened still has the last tab's item for a moment.
        var isShown = cell is not null && InventoryViewModel.ShouldShowForTab(tab, cell.ItemData);
        OnItemSelectedActive.Object.IsActive = isShown;
        OnItemSelectedInactive.Object.IsActive = !isShown;
        if (!isShown)
            return;

        var item = cell!.ItemData!;
        ItemName.Term = item.NameLocalizationKey;
        ItemView.UpdateView(cell);
        ItemView.SetLevelEnabled(false);
        TradableAsset.Object.IsActive = item.ItemCollection.IsOnChain;
        canBeUpgraded.Value = cell.Item?.IsEquipped != true
            && item is AbilityItemData { AbilityLevel: < HighestPerkLevel, ItemCollection.CollectionType: CollectionType.Perk };
    }

    private void ShowRarity(ItemRarityClient? rarity)
    {
        ItemRarity.Object.IsActive = rarity is { ItemRarity: not Game.Core.Rarity.Na };
        if (rarity is null)
            return;

        Glow.Rarity = rarity.ItemRarity;
        ItemRarity.Term = rarity.LocalizationKey;
        ItemRarity.Color = rarity.TextColor;
    }

    private void ShowStats(IReadOnlyList<ItemStat> stats, int minPoints)
    {
        if (stats.Count > StatUi.Count)
            Log.Error("Unable to display all item stats as there are insufficient ui objects", this);

        for (var i = 0; i < StatUi.Count; i++)
        {
            StatUi[i].Object.IsActive = i < stats.Count;
            if (i < stats.Count)
                StatUi[i].Initialize(stats[i].LocalizationKey, stats[i].Points, minPoints);
        }
    }

    private void ShowStatus(ItemStatus status, InventoryTab tab)
    {
        StatusMessageParent.Object.IsActive = status != ItemStatus.Normal;
        StatusMessageParent.Skin = status == ItemStatus.InUse ? Plate.Well : Plate.Alarm;
        StatusMessageHeroView.Object.IsActive = status == ItemStatus.InUse;
        StatusMessageText.Term = (status, tab) switch
        {
            (ItemStatus.InUse, InventoryTab.Perks) => ScriptTerms.ui_inventory_item_status_perk_in_use,
            (ItemStatus.InUse, _) => ScriptTerms.ui_inventory_item_status_gadget_in_use,
            _ => ScriptTerms.ui_inventory_item_status_insufficient_crafting_mat,
        };
    }

    private static string? MainTerm(InventoryTab tab, ActOnEquipmentAction action) => (tab, action) switch
    {
        (InventoryTab.Crafting, _) => ScriptTerms.btn_craft,
        (InventoryTab.Crates, _) => ScriptTerms.btn_open,
        (InventoryTab.Perks, ActOnEquipmentAction.Upgrade) => ScriptTerms.btn_equip,
        (InventoryTab.Gadgets or InventoryTab.Perks, ActOnEquipmentAction.Equip) => ScriptTerms.btn_equip,
        (InventoryTab.Gadgets or InventoryTab.Perks, ActOnEquipmentAction.Unequip) => ScriptTerms.btn_unequip,
        _ => null,
    };

    /// <param name="main">The term on the first button; null hides it.</param>
    private void ShowActions(InventoryTab tab, string? main, ItemQuantity upgradeCost, ItemQuantity equipCost)
    {
        var isPerk = tab == InventoryTab.Perks;
        CallToActionButton.Object.IsActive = main is not null && !isPerk;
        CallToEquipToggleButton.Button.Object.IsActive = main is not null && isPerk;
        if (main is null)
            return;

        CallToActionButtonText.Term = CallToEquipToggleButton.Caption.Term = main;
        if (!isPerk)
            return;

        ShowPrice(CallToEquipToggleButton, equipCost, main == ScriptTerms.btn_equip);
        CallToUpgradeButton.Caption.Term = ScriptTerms.btn_upgrade;
        ShowPrice(CallToUpgradeButton, upgradeCost, isCharged: true);
    }

    private static void ShowPrice(PricedButton button, in ItemQuantity cost, bool isCharged)
    {
        var hasPrice = isCharged && cost.Quantity > 0;
        button.Price.Text = hasPrice ? PriceText.Of(cost) : ScriptLocalization.btn_unequip_cost;
        button.Icon.Object.IsActive = hasPrice;
        if (cost.ItemData is not null)
            button.Icon.Shown = ItemPictures.Find(cost.ItemData);
    }
}

/// <summary>Shows a value of a gadget as blocks.</summary>
public sealed class InventoryItemStatUi : Component
{
    public required Label StatName { get; init; }

    public required Pips ActiveStatBlocks { get; init; }

    public void Initialize(string statNameLocalizationKey, int points, int minPoints)
    {
        StatName.Term = statNameLocalizationKey;
        ActiveStatBlocks.Points = points - minPoints + 1;
    }
}
