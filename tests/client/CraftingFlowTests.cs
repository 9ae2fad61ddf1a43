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
public sealed class CraftingFlowTests : IDisposable
{
    private readonly TestPlayer player = new();

    public void Dispose() => player.Dispose();

    [Theory]
    [InlineData(InventoryTab.Crates)]
    [InlineData(InventoryTab.Crafting)]
    public void The_next_item_can_be_opened_or_crafted_right_after_the_first(InventoryTab tab)
    {
        Open(tab);
        var unblurredFrames = 0;
        using var watching = player.Client.Drawing.Add(_ => unblurredFrames += player.Client.View.Screen.SharpTo == float.MaxValue ? 1 : 0, this);
        for (var turn = 1; turn <= 2; turn++)
        {
            Assert.NotNull(player.Client.Selection.Selected?.Get<InventoryItemView>());
            player.GoOnUntil(player.Shows<RewardsRevealView>);
            player.GoOnUntil(player.Shows<InventoryView>);
        }

        // The village behind the screens must not become visible between two of them.
        Assert.Equal(0, unblurredFrames);
        Assert.Empty(player.Matches.Errors);
    }

    [Fact]
    public void After_the_last_crate_of_a_kind_the_next_kind_is_selected_but_not_opened()
    {
        const string opened = "id_item_supply_crate_perk_uncommon";
        var bag = player.Client.Run(ServiceLocator.Resolve<IInventoryRepository>);
        Open(InventoryTab.Crates);
        player.Client.Run(() => bag.UpdateUnequippedItem(bag.FindByItemId(opened)! with { Quantity = 2 }, notify: true));
        var inventory = player.Find<InventoryView>().ViewModel!;
        var crates = player.Client.Run(() => inventory.TabItems.Value.Select(cell => cell.ItemData!.Id).ToList());
        player.Client.Run(() => inventory.OnSelected(inventory.TabItems.Value[crates.IndexOf(opened)]));
        player.Matches.Run(0.5);
        foreach (var next in new[] { opened, crates[crates.IndexOf(opened) + 1] })
        {
            player.GoOnUntil(player.Shows<RewardsRevealView>);
            player.GoOnUntil(player.Shows<InventoryView>);
            player.Matches.Run(0.5);
            Assert.Equal(next, inventory.SelectedInventoryItem.Value!.ItemData!.Id);
            Assert.Equal(next, player.Client.Selection.Selected?.Get<InventoryItemView>()?.InventoryItemViewModel!.ItemData!.Id);
        }

        Assert.Equal(crates.Where(crate => crate != opened), player.Client.Run(() => inventory.TabItems.Value.Select(cell => cell.ItemData!.Id)));
    }

    [Fact]
    public void Shells_are_crafted_at_the_confirmed_price()
    {
        Open(InventoryTab.Crafting);
        var bag = player.Client.Run(ServiceLocator.Resolve<IInventoryRepository>);
        player.Client.Run(() =>
        {
            var inventory = player.Find<InventoryView>().ViewModel!;
            inventory.OnSelected(inventory.TabItems.Value.Single(cell => cell.ItemData!.Id == "id_item_blueprint_shells"));
            inventory.ItemDetailsViewModel.ItemActionCommand.Execute();
        });
        player.Matches.RunUntil(() => player.Shows<ShellCraftingView>() && player.Find<ShellCraftingView>().OkButton!.Button.Reacts);
        player.Use<ShellCraftingView>(shells => shells.BondingCurveView.IncreaseShells);
        var price = (int)player.Find<ShellCraftingView>().ViewModel!.TotalFragmentCost.Value;
        player.GoOnUntil(player.Shows<RewardsRevealView>);
        player.GoOnUntil(player.Shows<InventoryView>);
        Assert.Equal((50 - price, 52), (bag.FindByItemId("id_item_part_fragments")!.Quantity, bag.FindByItemId("id_item_part_shells")!.Quantity));
        Assert.Empty(player.Matches.Errors);
    }

    [Fact]
    public void The_details_of_items_from_a_crate_can_be_read_before_collecting_them()
    {
        Open(InventoryTab.Crates);
        player.GoOnUntil(player.Shows<RewardsRevealView>);
        player.GoOnUntil(player.Shows<RewardsSummaryView>);
        player.Press(Key.Up);
        player.Press(Key.Enter);
        player.Matches.RunUntil(player.Shows<ItemInfoView>);
        player.Press(Key.Escape);
        player.Matches.RunUntil(player.Shows<RewardsSummaryView>);
        player.Press(Key.Escape);
        player.Matches.RunUntil(player.Shows<InventoryView>);
        Assert.Empty(player.Matches.Errors);
    }

    /// <summary>The backend is slow, and the player doesn't wait for it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_pending_response_does_not_keep_the_player_from_leaving(bool isPlaying)
    {
        var backend = new StandInMarket { Delay = 15 };
        backend.Craft = () => new() { Results = { player.Client.Run(() => Samples.Item("part_fragments").GenerateEmbeddedAsset(3)) } };
        player.Client.Run(() => ServiceLocator.Register<ICraftingService>(backend));
        Open(InventoryTab.Crates);
        var action = player.Find<InventoryView>().ViewModel!.ItemDetailsViewModel.ItemActionCommand;
        player.GoOnUntil(() => !action.CanExecute.Value);
        player.Press(Key.Escape);
        player.Matches.RunUntil(() => player.IsLobbyReady);
        if (isPlaying)
        {
            player.Play(20);
            Assert.Single(backend.Crafted);
        }
        else
        {
            player.Matches.RunUntil(player.Shows<RewardsRevealView>);
            player.GoOnUntil(() => player.IsLobbyReady);
        }

        Assert.Empty(player.Matches.Errors);
    }

    private void Open(InventoryTab tab)
    {
        player.Client.Run(() =>
        {
            var bag = ServiceLocator.Resolve<IInventoryRepository>();
            foreach (var owned in bag.Inventory.Value.Where(owned => owned.ItemData is PartsData or BlueprintData).ToArray())
                bag.UpdateUnequippedItem(owned with { Quantity = 50 }, notify: true);

            ServiceLocator.Resolve<IInventoryViewModel>().ShowTab(tab, default);
        });
        player.Matches.Run(2);
        player.GoOnUntil(player.Shows<InventoryView>);
    }
}
