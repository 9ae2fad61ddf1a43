using Borvane.Client.Inventory;
using Borvane.Client.Services;
using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Tests.Gallery;
using WQZ;

namespace Borvane.Tests.Client;

/// <summary>The inventory of a player who owns one of everything.</summary>
public sealed class InventoryTests : IDisposable
{
    private readonly World world = new(new WorldOptions { Content = GameContent.All });
    private readonly TestKeys player;

    public InventoryTests() => player = new(world);

    private InventoryViewModel Inventory => world.Run(() => (InventoryViewModel)ServiceLocator.Resolve<IInventoryViewModel>());

    private string[] Items => [.. Inventory.TabItems.Value.Select(cell => cell.ItemData!.Id)];

    public void Dispose() => world.Dispose();

    [Fact]
    public void Each_tab_shows_different_items_and_none_shows_currencies()
    {
        Open(InventoryTab.Gadgets);
        var seen = new HashSet<string>(Items);
        foreach (var tab in Enum.GetValues<InventoryTab>().Skip(1))
        {
            world.Run(() => Inventory.SelectTabCommand.Execute(tab));
            Steps(3);
            Assert.NotEmpty(Items);
            Assert.All(Items, item => Assert.True(seen.Add(item)));
            Assert.Equal(Items[0], Inventory.SelectedInventoryItem.Value!.ItemData!.Id);
            Assert.Same(Inventory.SelectedInventoryItem.Value, world.Selection.Selected?.Get<InventoryItemView>()?.InventoryItemViewModel);
        }

        Assert.DoesNotContain("id_item_currency_soft", seen);
        Assert.DoesNotContain("id_item_supply_crate_rare", world.Run(() => ItemsOf(InventoryTab.Crafting)));
    }

    [Fact]
    public void The_sort_direction_is_kept_when_changing_tabs()
    {
        Open(InventoryTab.Crafting);
        Assert.Equal(Items.OrderByDescending(RarityOf).ThenBy(id => id, StringComparer.Ordinal), Items);

        Press<InventoryView>(view => view.SortingButton);
        Assert.Equal(Items.OrderBy(RarityOf).ThenBy(id => id, StringComparer.Ordinal), Items);

        Press<InventoryView>(view => view.Tab[InventoryTab.Perks].Toggle);
        Assert.Equal(SortingType.LevelAscending, Inventory.SortingType.Value);
        var perks = Inventory.TabItems.Value.Select(cell => (AbilityItemData)cell.ItemData!).ToArray();
        Assert.Equal(perks.OrderBy(perk => perk.AbilityId.Id, StringComparer.Ordinal).ThenBy(perk => perk.AbilityLevel), perks);
    }

    [Fact]
    public void Arrow_keys_select_items_and_Enter_selects_the_button_of_the_item()
    {
        Open(InventoryTab.Gadgets);
        Assert.Same(Inventory.SelectedInventoryItem.Value, Shown());

        player.Steer(Vector2.UnitX);
        Steps(2);
        Assert.Equal(Items[1], Inventory.SelectedInventoryItem.Value!.ItemData!.Id);
        Assert.Same(Inventory.SelectedInventoryItem.Value, Shown());

        // Submitting selects the button of the item.
        player.Submit();
        Assert.Same(world.Scenes.FindComponent<InventoryItemDetailsView>()!.CallToActionButton.Object, world.Selection.Selected);
        Assert.Equal(Items[1], Inventory.SelectedInventoryItem.Value!.ItemData!.Id);

        InventoryItemViewModel? Shown() => world.Selection.Selected?.Get<InventoryItemView>()?.InventoryItemViewModel;
    }

    [Fact]
    public void New_items_have_a_red_dot_until_they_are_selected()
    {
        Open(InventoryTab.Crates);
        var dots = world.Run(ServiceLocator.Resolve<InventoryRedDotNotificationViewModel>);

        // Of the items that a new player has, only crates are marked as new.
        Assert.Equal([InventoryTab.Crates], dots.InventoryTabRedDotNotificationViewModels.Where(tab => !tab.Value.Viewed.Value).Select(tab => tab.Key));
        var (first, second) = (IdOf(0), IdOf(1));
        Assert.Equal((true, false), (dots.Find(first)!.Viewed.Value, dots.Find(second)!.Viewed.Value));

        player.Steer(Vector2.UnitX);
        Steps(2);
        Assert.True(dots.Find(second)!.Viewed.Value);

        foreach (var item in world.Run(() => dots.InventoryItemRedDotNotificationViewModels.Value!))
            world.Run(() => item.ViewedCommand.Execute());

        Assert.True(dots.LobbyInventoryButtonRedDotNotificationViewModel.Viewed.Value);

        // Items that the backend sends again are not new. Items that were used up and are received again are.
        world.Run(() => ServiceLocator.Resolve<IInventoryRepository>().NotifyChanges());
        Assert.True(dots.LobbyInventoryButtonRedDotNotificationViewModel.Viewed.Value);
        var used = Inventory.TabItems.Value[0].Item!;
        world.Run(() => ServiceLocator.Resolve<IInventoryRepository>().RemoveItem(used, notify: true));
        Steps(2);
        world.Run(() => ServiceLocator.Resolve<IInventoryRepository>().AddItem(used, notify: true));
        Assert.False(dots.LobbyInventoryButtonRedDotNotificationViewModel.Viewed.Value);

        string IdOf(int index) => Inventory.TabItems.Value[index].Item!.InventoryItemId!.Id;
    }

    [Fact]
    public void The_selection_stays_on_an_item_until_none_is_left_and_then_moves_to_the_next_one()
    {
        Open(InventoryTab.Crates);
        var (chosen, next) = (Items[4], Items[5]);
        var item = Inventory.TabItems.Value[4].Item!;
        Count(3);
        world.Run(() => Inventory.OnSelected(Inventory.TabItems.Value[4]));
        Steps(2);

        Count(2);
        Assert.Equal(chosen, Inventory.SelectedInventoryItem.Value!.ItemData!.Id);
        Assert.Same(Inventory.SelectedInventoryItem.Value, world.Selection.Selected?.Get<InventoryItemView>()?.InventoryItemViewModel);

        Count(0);
        Assert.Equal(next, Inventory.SelectedInventoryItem.Value!.ItemData!.Id);

        // When the player returns from the rewards, the inventory is loaded again.
        var last = Items[^1];
        world.Run(() => Inventory.OnSelected(Inventory.TabItems.Value[^1]));
        Steps(2);
        world.Run(() => Inventory.IsLoading.Value = true);
        Steps(2);
        world.Run(() => Inventory.IsLoading.Value = false);
        Steps(2);
        Assert.Equal(last, Inventory.SelectedInventoryItem.Value!.ItemData!.Id);
        Assert.Same(Inventory.SelectedInventoryItem.Value, world.Selection.Selected?.Get<InventoryItemView>()?.InventoryItemViewModel);

        void Count(int left)
        {
            world.Run(() => ServiceLocator.Resolve<IInventoryRepository>().UpdateUnequippedItem(item with { Quantity = left }, notify: true));
            Steps(2);
        }
    }

    [Fact]
    public void All_cells_return_to_the_pool_when_the_inventory_closes()
    {
        Open(InventoryTab.Parts);
        Press<InventoryView>(view => (Control)view.CloseButton!);
        var pool = world.Run(ServiceLocator.Resolve<ObjectPool<InventoryItemViewModel>>);
        var kept = pool.CountIdle;
        world.Run(() => InventoryScreens.Show(InventoryTab.Parts));
        Steps(8);
        Press<InventoryView>(view => (Control)view.CloseButton!);
        Assert.Equal(kept, pool.CountIdle);
        Assert.Empty(Inventory.InventoryItems.Value);
    }

    [Fact]
    public void A_crate_shows_each_draw_and_the_odds_of_its_items()
    {
        Open(InventoryTab.Crates);
        var crate = world.Run(() => (BlueprintData)Samples.Item("supply_crate_epic"));
        world.Run(() => ServiceLocator.Resolve<RewardsInfoViewModel>().Show(crate));
        Steps(8);

        var draws = world.Run(() => ServiceLocator.Resolve<RewardsInfoViewModel>().SupplyCrateOutcomes.Value);
        Assert.Equal(crate.Results.Sum(result => result.ItemData is RangeDropTable table ? table.RangeDropTableSlots.Count : 1), draws.Count);
        Assert.Equal("100.00%", draws[0][0].GetQuantityText());
        Assert.All(draws, draw => Assert.InRange(draw.Sum(cell => cell.Percentage), 0.01, 100.01));

        player.Cancel();
        Steps(8);
        Assert.Empty(world.Run(() => ServiceLocator.Resolve<RewardsInfoViewModel>().SupplyCrateOutcomes.Value));
        Assert.True(world.Scenes.FindComponent<InventoryView>()!.IsInteractable);
    }

    [Fact]
    public void The_details_of_a_blueprint_show_that_a_material_is_missing()
    {
        Open(InventoryTab.Crafting);
        var details = Inventory.ItemDetailsViewModel;
        Assert.Equal(InventoryItemDetailsViewModel.ItemStatus.Normal, details.Status.Value);

        var material = details.SelectedItemBlueprintRequirementsViewModel.InventoryItemViewModels.Value!.First(cell => cell.ItemData is PartsData);
        world.Run(() => ServiceLocator.Resolve<IInventoryRepository>().UpdateUnequippedItem(material.Item! with { Quantity = 0 }, notify: true));
        Steps(3);
        Assert.Equal(InventoryItemDetailsViewModel.ItemStatus.InsufficientCraftingMaterials, details.Status.Value);
    }

    [Fact]
    public void A_gadget_that_disappears_during_the_question_can_not_be_equipped()
    {
        Open(InventoryTab.Gadgets);
        var gadget = Inventory.SelectedInventoryItem.Value!.Item!;
        var answers = new List<bool>();
        var question = world.Scenes.FindComponent<EquipGadgetPopupViewModelProvider>()!.ViewModel;
        world.Run(() => question.Show(gadget, null, null, "ui_inventory_load_out_equip_on_hero").Subscribe(answers.Add));
        Steps(8);
        var popup = world.Scenes.FindComponent<EquipGadgetPopupView>()!;
        Assert.True(popup.OkButton.Button.IsInteractable);

        world.Run(() => ServiceLocator.Resolve<IInventoryRepository>().RemoveItem(gadget, notify: true));
        Steps(1);
        Assert.Equal((false, "ui_inventory_load_out_missing_gadget_error"), (popup.OkButton.Button.IsInteractable, popup.Description.Term));

        player.Cancel();
        Steps(8);
        Assert.Equal([false], answers);
    }

    private void Open(InventoryTab tab)
    {
        world.Run(() => InventoryScreens.Open(world.Place(new SceneObject("screen")).Add(new ScreenRoot()), () => InventoryScreens.Show(tab)));
        Steps(8);
    }

    private void Press<T>(Func<T, Control> find)
        where T : Component
    {
        world.Run(() => find(world.Scenes.FindComponent<T>()!).Use());
        Steps(5);
    }

    private void Steps(int count)
    {
        for (var i = 0; i < count; i++)
            world.Step(0.1);
    }

    private Rarity RarityOf(string item) => world.Assets.All<ItemData>().First(data => data.Id == item).Rarity;

    private IEnumerable<string> ItemsOf(InventoryTab tab) =>
        Inventory.InventoryItems.Value.Select(cell => cell.ItemData!).Where(item => InventoryViewModel.ShouldShowForTab(tab, item)).Select(item => item.Id);
}
