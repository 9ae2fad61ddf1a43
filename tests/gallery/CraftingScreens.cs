using Borvane.Client.Crafting;
using Borvane.Client.Inventory;
using Borvane.Client.Services;
using Borvane.Engine;
using WQZ;

namespace Borvane.Tests.Gallery;

/// <summary>The crafting dialogs, and their questions.</summary>
internal static class CraftingScreens
{
    public static void BuildBlueprint(ScreenRoot root) => Open(root, "blueprint_epic_1", coolant: 2);

    /// <summary>The player owns none of the materials.</summary>
    public static void BuildMissing(ScreenRoot root) => Open(root, "blueprint_legendary_1", owned: ["blueprint_legendary_1"]);

    public static void BuildPerk(ScreenRoot root) => Open(root, "blueprint_perk_gunner_vampire_02", coolant: 1);

    public static void BuildQuestion(ScreenRoot root) => Open(root, "blueprint_epic_1", coolant: 2, isAsked: true);

    public static void BuildPerkQuestion(ScreenRoot root) => Open(root, "blueprint_perk_gunner_vampire_02", isAsked: true);

    public static void BuildShells(ScreenRoot root) => OpenShells(root);

    public static void BuildMissingFragments(ScreenRoot root) => OpenShells(root, fragments: 30);

    public static void BuildAboutPrice(ScreenRoot root) => OpenShells(root, then: view => view.BondingCurveView.AboutBondingCurve);

    public static void BuildShellsQuestion(ScreenRoot root) => OpenShells(root, then: view => view.OkButton!.Button);

    /// <summary>A second later the shells are too expensive.</summary>
    public static void BuildShellsPriceRise(ScreenRoot root)
    {
        var market = new StandInMarket { Price = (12, 0, 0.2) };
        market.Spoil = _ => market.Price = (60, 400, 42);
        OpenShells(root, then: view => view.OkButton!.Button, market: market);
    }

    private static void OpenShells(
        ScreenRoot root, int fragments = 128, Func<ShellCraftingView, Button>? then = null, StandInMarket? market = null) => InventoryScreens.Open(root, () =>
    {
        ServiceLocator.Register<ICraftingService>(market ?? new());
        InventoryScreens.Show(InventoryTab.Crafting);
        var bag = ServiceLocator.Resolve<IInventoryRepository>();
        bag.UpdateUnequippedItem(bag.FindByItemId("id_item_part_fragments")! with { Quantity = fragments }, notify: true);
        var crafting = root.Object.GetInChildren<ShellCraftingViewModelProvider>()!.ViewModel;
        crafting.ShellCraftingModel.CraftQuantity.Value = 3;
        crafting.Show(bag.FindByItemId("id_item_blueprint_shells")!).Subscribe();
        if (then is not null)
            root.Object.Add(new Pressing(root, then));
    });

    private static void Open(ScreenRoot root, string blueprint, int coolant = 0, bool isAsked = false, string[]? owned = null) =>
        InventoryScreens.Open(root, () =>
        {
            var bag = ServiceLocator.Resolve<IInventoryRepository>();
            if (owned is not null)
                bag.SetRepository(bag.Inventory.Value.Where(item => owned.Contains(item.ItemData!.Id["id_item_".Length..])));

            // A perk costs more Bolts than the player has by default.
            if (isAsked)
                bag.UpdateUnequippedItem(bag.FindByItemId("id_item_currency_soft")! with { Quantity = 2400 }, notify: true);

            InventoryScreens.Show(InventoryTab.Crafting);
            var screens = new List<BlueprintCraftingViewModelProvider>();
            root.Object.CollectInChildren(screens);
            var crafting = screens[blueprint.Contains("perk") ? 1 : 0].ViewModel;
            crafting.Show(bag.FindByItemId("id_item_" + blueprint)!).Subscribe();
            root.Object.Add(new Choosing { Crafting = crafting, Coolant = coolant, IsAsked = isAsked });
        });

    /// <summary>Presses a button as soon as it is enabled.</summary>
    private sealed class Pressing(ScreenRoot root, Func<ShellCraftingView, Button> find) : Component
    {
        protected override void Update()
        {
            if (root.Object.GetInChildren<ShellCraftingView>() is not { IsInteractable: true } view || !find(view).Reacts)
                return;

            find(view).Use();
            IsEnabled = false;
        }
    }

    /// <summary>Adds coolant as soon as it is available, and opens the question if requested.</summary>
    private sealed class Choosing : Component
    {
        public required BlueprintCraftingViewModel Crafting { get; init; }

        public required int Coolant { get; init; }

        public required bool IsAsked { get; init; }

        protected override void Update()
        {
            var view = Crafting.IsActivated.Value ? Views().First(view => view.IsActivated) : null;
            if (view is not { IsInteractable: true })
                return;

            for (var i = 0; i < Coolant; i++)
                Crafting.IncrementSuccessRateModifierItemCount.Execute();

            if (IsAsked)
                view.OkButton!.Button.Use();

            IsEnabled = false;
        }

        private List<BlueprintCraftingView> Views()
        {
            var views = new List<BlueprintCraftingView>();
            Object.CollectInChildren(views);
            return views;
        }
    }
}
