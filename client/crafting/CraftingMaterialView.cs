using Borvane.Client.Inventory;
using Borvane.Client.Ui.Look;

namespace Borvane.Client.Crafting;

/// <summary>
/// Shows a material of a recipe. The colour of its quantity says whether there is enough, and so does a check mark if that is
/// enabled.
/// </summary>
public sealed class CraftingMaterialView : InventoryItemView
{
    private readonly ReactiveProperty<bool> hasSufficientCraftingMaterials = new();

    public ReactiveProperty<bool> CheckmarkEnabled { get; } = new();

    public override void UpdateView(InventoryItemViewModel cell)
    {
        base.UpdateView(cell);
        hasSufficientCraftingMaterials.Value = cell.Quantity >= cell.TargetQuantity;
    }

    protected override void Created()
    {
        hasSufficientCraftingMaterials.Listen(this, isEnough => Cell.AmountColor = isEnough ? Color.White : RarityColors.Of(Game.Core.Rarity.Zarvik).Letters);
        hasSufficientCraftingMaterials.CombineLatest(CheckmarkEnabled, (isEnough, isWanted) => isEnough && isWanted).Listen(this, ShowCheckmark);
    }
}
