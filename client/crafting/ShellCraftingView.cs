using Borvane.Client.Ui.Pictures;

namespace Borvane.Client.Crafting;

/// <summary>Shows the market for shells, and crafts them.</summary>
public sealed class ShellCraftingView : CraftingView<ShellCraftingViewModel>
{
    public required BondingCurveView BondingCurveView { get; init; }

    public required Picture ShellImage { get; init; }

    protected override void Created()
    {
        base.Created();
        WhenActivated((crafting, group) =>
        {
            crafting.BlueprintItem.WhereNotNull().Listen(this, group, blueprint =>
                ShellImage.Shown = ItemPictures.Find(ShellCraftingViewModel.Read(blueprint).Shell));
            BondingCurveView.WhenActivated(crafting, group);
        });
    }
}
