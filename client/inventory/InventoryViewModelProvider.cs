using Borvane.Client.Ui;

namespace Borvane.Client.Inventory;

/// <summary>Makes the inventory's view model, and registers it for other screens.</summary>
public sealed class InventoryViewModelProvider : ReactiveViewModelProvider<InventoryViewModel>
{
    private InventoryViewModel? viewModel;

    /// <summary>The inventory's route.</summary>
    public required Route InventoryRoute { get; init; }

    public required GenericPopupViewModelProvider GenericPopupViewModelProvider { get; init; }

    public required FtuePopupViewModelProvider FtuePopupViewModelProvider { get; init; }

    public required EquipGadgetPopupViewModelProvider EquipGadgetPopupViewModelProvider { get; init; }

    public required IReadOnlyReactiveProperty<IShellCraftingViewModel?> ShellCraftingViewModel { get; init; }

    public required IReadOnlyReactiveProperty<IBlueprintCraftingViewModel?> BlueprintCraftingViewModel { get; init; }

    public required IReadOnlyReactiveProperty<IBlueprintCraftingViewModel?> PerksCraftingViewModel { get; init; }

    public required OpenUrl NexaportInventoryUrl { get; init; }

    public required OpenUrl NexaportShopUrl { get; init; }

    public override InventoryViewModel ViewModel => viewModel!;

    protected override void Created()
    {
        viewModel = new(
            Navigator.Of(Object),
            InventoryRoute,
            new(
                GenericPopupViewModelProvider.ViewModel,
                FtuePopupViewModelProvider.ViewModel,
                EquipGadgetPopupViewModelProvider.RxViewModel,
                ShellCraftingViewModel,
                BlueprintCraftingViewModel,
                PerksCraftingViewModel),
            NexaportInventoryUrl,
            NexaportShopUrl);
        ServiceLocator.Register<IInventoryViewModel>(viewModel);
    }

    protected override void Destroyed() => ServiceLocator.Unregister<IInventoryViewModel>(viewModel!);
}

/// <summary>The grid of the inventory screen.</summary>
public sealed class InventoryGridAdapter : AbstractInventoryGridAdapter<InventoryViewModel>
{
    private const float CellWidth = 100;

    protected override Vector2 CellSize => new(CellWidth);

    protected override InventoryItemView Make(Widget into) => into.AddItemView(CellWidth);
}
