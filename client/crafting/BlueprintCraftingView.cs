using System.Globalization;
using Borvane.Client.Inventory;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Pictures;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;
using static Borvane.Client.Inventory.InventoryItemViewLayoutGroup;

namespace Borvane.Client.Crafting;

/// <summary>
/// Shows the materials and the results of a blueprint, its chance of success, and the coolant that raises that.
/// </summary>
public sealed class BlueprintCraftingView : CraftingView<BlueprintCraftingViewModel>
{
    private const string SUCCESS_RATE_CAPPED_VALUE_PARAM = "SUCCESS_RATE_CAPPED_VALUE";
    private const string SUCCESS_RATE_MODIFIER_ITEM_NAME_PARAM = "SUCCESS_RATE_MODIFIER_ITEM_NAME";

    public required Label SuccessRate { get; init; }

    public required SuccessDial Dial { get; init; }

    /// <summary>Says that more coolant would not raise the chance.</summary>
    public required Label SuccessRateMaxFeedback { get; init; }

    public required InventoryItemViewLayoutGroup CraftingSuccessPossibleOutcomeGroup { get; init; }

    public required InventoryItemViewLayoutGroup MaterialsRequiredGroup { get; init; }

    /// <summary>All widgets about coolant.</summary>
    public required Widget SuccessRateModifierPlace { get; init; }

    public required Label SuccessRateModifierText { get; init; }

    public required InventoryItemView SuccessRateModifierItemView { get; init; }

    public required Label SelectedCoolantCount { get; init; }

    public required Button IncrementCoolantCountButton { get; init; }

    public required Button DecrementCoolantCountButton { get; init; }

    public required Label UnableToCraftLabel { get; init; }

    public required CraftingUpgradeInfoView UpgradeInfoView { get; init; }

    public required Label Notice { get; init; }

    protected override void Created()
    {
        base.Created();
        WhenActivated((crafting, group) =>
        {
            crafting.BlueprintItem.Select(static item => item?.BlueprintData).WhereNotNull().Listen(this, group, ShowBlueprint);
            crafting.TitleTextColor.Listen(this, group, color => TitleText!.Color = color);
            crafting.CraftingSuccessPossibleOutcomes.Listen(this, group, cells => CraftingSuccessPossibleOutcomeGroup.UpdateInstances(
                cells, IsPerk(crafting) ? ItemViewOptions.BackgroundDisabled | ItemViewOptions.HideQuantity : 0));
            crafting.RequiredInventoryItems.Listen(this, group, cells => MaterialsRequiredGroup.UpdateInstances(
                WithoutRecipe(cells, crafting), ItemViewOptions.ButtonEnabled | ItemViewOptions.CheckmarkEnabled | ItemViewOptions.LevelEnabled));
            crafting.SuccessRate.CombineLatest(crafting.BaseSuccessRate, crafting.CappedSuccessRate, static (rate, start, cap) => (rate, start, cap))
                .Listen(this, group, latest => ShowRate(latest.rate, latest.start, latest.cap));
            crafting.SuccessRateModifier.Listen(this, group, ShowModifier);
            crafting.SelectedSuccessRateModifierItemCount.Listen(this, group, count => SelectedCoolantCount.Text = $"x{count}");
            crafting.CanCraft.Listen(this, group, canCraft => UnableToCraftLabel.Object.IsActive = !canCraft);
            MaterialsRequiredGroup.AddTo(group);
            CraftingSuccessPossibleOutcomeGroup.AddTo(group);
        });
        WhenInteractable((crafting, group) =>
        {
            crafting.IncrementSuccessRateModifierItemCount.BindTo(IncrementCoolantCountButton).AddTo(group);
            crafting.DecrementSuccessRateModifierItemCount.BindTo(DecrementCoolantCountButton).AddTo(group);
        });
    }

    /// <summary>The materials without the recipe itself, which is used up too.</summary>
    internal static InventoryItemViewModel[]? WithoutRecipe(IReadOnlyList<InventoryItemViewModel>? cells, BlueprintCraftingViewModel crafting) =>
        cells?.Where(cell => cell.Item is null || cell.Item != crafting.BlueprintItem.Value).ToArray();

    /// <summary>Finds the perk that a blueprint upgrades.</summary>
    internal static AbilityItemData? FindPerk(BlueprintData blueprint) => blueprint.Requirements
        .Select(static each => each.ItemData)
        .FirstOrDefault(static item => item.ItemCollection.CollectionType == CollectionType.Perk) as AbilityItemData;

    private static bool IsPerk(BlueprintCraftingViewModel crafting) => crafting.BlueprintItem.Value?.BlueprintData?.RecipeType == RecipeType.RecipePerk;

    private static string Percent(float rate) => $"{rate.ToString(CultureInfo.InvariantCulture)}%";

    private void ShowBlueprint(BlueprintData blueprint)
    {
        var isPerk = blueprint.RecipeType == RecipeType.RecipePerk;
        HeaderText!.Term = isPerk ? ScriptTerms.ui_upgrade_title : ScriptTerms.ui_crafting_title;
        TitleText!.Term = blueprint.NameLocalizationKey;
        Notice.Term = isPerk ? ScriptTerms.ui_blueprint_upgrading_failed_outcome_footer : ScriptTerms.ui_blueprint_crafting_possible_outcomes_footer;
        UpgradeInfoView.Object.IsActive = isPerk;
        if (isPerk)
            UpgradeInfoView.Initialize(FindPerk(blueprint));

        ShowPrice(blueprint);
    }

    /// <summary>Shows the price on the button. Only the screen for perks has a button with a price.</summary>
    private void ShowPrice(BlueprintData blueprint)
    {
        if (OkButton?.Icon is not { } icon)
            return;

        var hasPrice = blueprint.TryGetCurrency(out var price) && price.Quantity > 0;
        icon.Shown = hasPrice ? ItemPictures.Find(price.ItemData) : null;
        icon.Object.IsActive = hasPrice;
        OkButton.Text!.Text = hasPrice ? PriceText.Of(price) : ScriptLocalization.btn_unequip_cost;
    }

    private void ShowRate(float rate, float start, float cap)
    {
        SuccessRate.Text = Percent(rate);
        Dial.Rate = rate;
        Dial.Base = start;
        Dial.Cap = cap;
        SuccessRateMaxFeedback.Set(SUCCESS_RATE_CAPPED_VALUE_PARAM, Percent(cap));
        SuccessRateMaxFeedback.Object.IsActive = cap <= rate;
    }

    private void ShowModifier(InventoryItemViewModel? cell)
    {
        SuccessRateModifierPlace.Object.IsActive = cell is not null;
        if (cell is null)
            return;

        SuccessRateModifierItemView.UpdateView(cell);
        SuccessRateModifierItemView.SetLevelEnabled(false);
        SuccessRateModifierText.SetTerm(SUCCESS_RATE_MODIFIER_ITEM_NAME_PARAM, cell.ItemData!.NameLocalizationKey);
    }
}
