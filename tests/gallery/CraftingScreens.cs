using Borvane.Client.Crafting;
using Borvane.Client.Inventory;
using Borvane.Client.Services;
using Borvane.Engine;
using Borvane.Game.Core;
using WQZ;

namespace Borvane.Tests.Gallery;

/// <summary>The boxes in which things are made, and what they ask.</summary>
internal static class CraftingScreens
{
    public static void BuildBlueprint(ScreenRoot root) => Open(root, "blueprint_epic_1", coolant: 2);

    /// <summary>The player owns nothing of what it takes.</summary>
    public static void BuildMissing(ScreenRoot root) => Open(root, "blueprint_legendary_1", owned: ["blueprint_legendary_1"]);

    public static void BuildPerk(ScreenRoot root) => Open(root, "blueprint_perk_gunner_vampire_02", coolant: 1);

    public static void BuildQuestion(ScreenRoot root) => Open(root, "blueprint_epic_1", coolant: 2, isAsked: true);

    public static void BuildPerkQuestion(ScreenRoot root) => Open(root, "blueprint_perk_gunner_vampire_02", isAsked: true);

    private static void Open(ScreenRoot root, string blueprint, int coolant = 0, bool isAsked = false, string[]? owned = null) => InventoryScreens.Open(root, () =>
    {
        var bag = ServiceLocator.Resolve<IInventoryRepository>();
        if (owned is not null)
            bag.SetRepository(bag.Inventory.Value.Where(item => owned.Contains(item.ItemData!.Id["id_item_".Length..])));

        InventoryScreens.Show(InventoryTab.Crafting);
        var screens = new List<BlueprintCraftingViewModelProvider>();
        root.Object.CollectInChildren(screens);
        var crafting = screens[blueprint.Contains("perk") ? 1 : 0].ViewModel;
        crafting.Show(bag.FindByItemId("id_item_" + blueprint)!).Subscribe();
        root.Object.Add(new Choosing { Crafting = crafting, Coolant = coolant, IsAsked = isAsked });
    });

    /// <summary>Adds coolant once there is some, and asks if need be.</summary>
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
