using Borvane.Client.Crafting;
using Borvane.Client.Inventory;
using Borvane.Client.Rewards;
using Borvane.Client.Services;
using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Tests.Gallery;
using WQZ;

namespace Borvane.Tests.Client;

/// <summary>Opening crates and crafting from the lobby, only with the keyboard.</summary>
public sealed class CraftingEveningTests : IDisposable
{
    private readonly Evening evening = new();

    public void Dispose() => evening.Dispose();

    [Theory]
    [InlineData(InventoryTab.Crates)]
    [InlineData(InventoryTab.Crafting)]
    public void The_next_item_can_be_opened_or_crafted_right_after_the_first(InventoryTab tab)
    {
        Open(tab);
        var unblurredFrames = 0;
        using var watching = evening.Client.Drawing.Add(_ => unblurredFrames += evening.Client.View.Screen.SharpTo == float.MaxValue ? 1 : 0, this);
        for (var turn = 1; turn <= 2; turn++)
        {
            Assert.NotNull(evening.Client.Selection.Selected?.Get<InventoryItemView>());
            GoOnUntil(evening.Shows<RewardsRevealView>);
            GoOnUntil(evening.Shows<InventoryView>);
        }

        // The village behind the screens must not become visible between two of them.
        Assert.Equal(0, unblurredFrames);
        Assert.Empty(evening.Matches.Troubles);
    }

    [Fact]
    public void After_the_last_crate_of_a_kind_the_next_kind_is_selected_but_not_opened()
    {
        const string opened = "id_item_supply_crate_perk_uncommon";
        var bag = evening.Client.Run(ServiceLocator.Resolve<IInventoryRepository>);
        Open(InventoryTab.Crates);
        evening.Client.Run(() => bag.UpdateUnequippedItem(bag.FindByItemId(opened)! with { Quantity = 2 }, notify: true));
        var inventory = evening.Find<InventoryView>().ViewModel!;
        var crates = evening.Client.Run(() => inventory.TabItems.Value.Select(cell => cell.ItemData!.Id).ToList());
        evening.Client.Run(() => inventory.OnSelected(inventory.TabItems.Value[crates.IndexOf(opened)]));
        evening.Matches.Run(0.5);
        foreach (var next in new[] { opened, crates[crates.IndexOf(opened) + 1] })
        {
            GoOnUntil(evening.Shows<RewardsRevealView>);
            GoOnUntil(evening.Shows<InventoryView>);
            evening.Matches.Run(0.5);
            Assert.Equal(next, inventory.SelectedInventoryItem.Value!.ItemData!.Id);
            Assert.Equal(next, evening.Client.Selection.Selected?.Get<InventoryItemView>()?.InventoryItemViewModel!.ItemData!.Id);
        }

        Assert.Equal(crates.Where(crate => crate != opened), evening.Client.Run(() => inventory.TabItems.Value.Select(cell => cell.ItemData!.Id)));
    }

    [Fact]
    public void Shells_are_crafted_at_the_confirmed_price()
    {
        Open(InventoryTab.Crafting);
        var bag = evening.Client.Run(ServiceLocator.Resolve<IInventoryRepository>);
        evening.Client.Run(() =>
        {
            var inventory = evening.Find<InventoryView>().ViewModel!;
            inventory.OnSelected(inventory.TabItems.Value.Single(cell => cell.ItemData!.Id == "id_item_blueprint_shells"));
            inventory.ItemDetailsViewModel.ItemActionCommand.Execute();
        });
        evening.Matches.RunUntil(() => evening.Shows<ShellCraftingView>() && evening.Find<ShellCraftingView>().OkButton!.Button.Reacts);
        evening.Use<ShellCraftingView>(shells => shells.BondingCurveView.IncreaseShells);
        var price = (int)evening.Find<ShellCraftingView>().ViewModel!.TotalFragmentCost.Value;
        GoOnUntil(evening.Shows<RewardsRevealView>);
        GoOnUntil(evening.Shows<InventoryView>);
        Assert.Equal((50 - price, 52), (bag.FindByItemId("id_item_part_fragments")!.Quantity, bag.FindByItemId("id_item_part_shells")!.Quantity));
        Assert.Empty(evening.Matches.Troubles);
    }

    [Fact]
    public void The_details_of_items_from_a_crate_can_be_read_before_collecting_them()
    {
        Open(InventoryTab.Crates);
        GoOnUntil(evening.Shows<RewardsRevealView>);
        GoOnUntil(evening.Shows<RewardsSummaryView>);
        evening.Press(Key.Up);
        evening.Press(Key.Enter);
        evening.Matches.RunUntil(evening.Shows<ItemInfoView>);
        evening.Press(Key.Escape);
        evening.Matches.RunUntil(evening.Shows<RewardsSummaryView>);
        evening.Press(Key.Escape);
        evening.Matches.RunUntil(evening.Shows<InventoryView>);
        Assert.Empty(evening.Matches.Troubles);
    }

    /// <summary>The backend is slow, and the player doesn't wait for it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_pending_response_does_not_keep_the_player_from_leaving(bool isPlaying)
    {
        var backend = new StandInMarket { Delay = 15 };
        backend.Craft = () => new() { Results = { evening.Client.Run(() => MadeUp.Item("part_fragments").GenerateEmbeddedAsset(3)) } };
        evening.Client.Run(() => ServiceLocator.Register<ICraftingService>(backend));
        Open(InventoryTab.Crates);
        var action = evening.Find<InventoryView>().ViewModel!.ItemDetailsViewModel.ItemActionCommand;
        GoOnUntil(() => !action.CanExecute.Value);
        evening.Press(Key.Escape);
        evening.Matches.RunUntil(() => evening.IsLobbyReady);
        if (isPlaying)
        {
            evening.Play(20);
            Assert.Single(backend.Crafted);
        }
        else
        {
            evening.Matches.RunUntil(evening.Shows<RewardsRevealView>);
            GoOnUntil(() => evening.IsLobbyReady);
        }

        Assert.Empty(evening.Matches.Troubles);
    }

    private void Open(InventoryTab tab)
    {
        evening.Client.Run(() =>
        {
            var bag = ServiceLocator.Resolve<IInventoryRepository>();
            foreach (var owned in bag.Inventory.Value.Where(owned => owned.ItemData is PartsData or BlueprintData).ToArray())
                bag.UpdateUnequippedItem(owned with { Quantity = 50 }, notify: true);

            ServiceLocator.Resolve<IInventoryViewModel>().ShowTab(tab, default);
        });
        evening.Matches.Run(2);
        GoOnUntil(evening.Shows<InventoryView>);
    }

    private void GoOnUntil(Func<bool> isThere)
    {
        for (var press = 0; press < 20 && !isThere(); press++)
        {
            evening.Press(Key.Enter);
            evening.Matches.Run(0.7);
        }

        Assert.True(isThere(), evening.Texts);
    }
}
