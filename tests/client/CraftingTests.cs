using Borvane.Client.Crafting;
using Borvane.Client.Inventory;
using Borvane.Client.Rewards;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Protocol.Crafting;
using Borvane.Tests.Gallery;
using WQZ;

namespace Borvane.Tests.Client;

/// <summary>Crafting from the inventory, only with the keyboard.</summary>
public sealed class CraftingTests : IDisposable
{
    private readonly World world = new(new WorldOptions { Content = GameContent.All });
    private readonly TestKeys player;
    private readonly SceneObject screens = new("screens");
    private readonly StandInMarket backend = new();
    private readonly List<bool> answers = [];

    public CraftingTests()
    {
        player = new(world);
        world.Run(() =>
        {
            PopupLayer.AddTo(world.Scenes.Active);
            InventoryScreens.Open(world.Place(screens).Add(new ScreenRoot()), () => InventoryScreens.Show(InventoryTab.Crafting));
            RewardsScreen.AddTo(screens.Get<ScreenRoot>()!);
            ServiceLocator.Register<ICraftingService>(backend);
        });
        Wait();
    }

    private BlueprintCraftingView Dialog => screens.GetInChildren<BlueprintCraftingView>()!;

    private IInventoryRepository Bag => world.Run(ServiceLocator.Resolve<IInventoryRepository>);

    public void Dispose() => world.Dispose();

    [Fact]
    public void Coolant_raises_the_success_rate_and_is_used_up_with_the_materials()
    {
        backend.Craft = () => new() { Results = { SampleAsset("gadget_grenade_name1_epic") } };
        Open("blueprint_epic_1");
        Assert.Equal("60%", Dialog.SuccessRate.Text);

        world.Run(Dialog.IncrementCoolantCountButton.Use);
        world.Run(Dialog.IncrementCoolantCountButton.Use);
        Assert.Equal(("70%", "x2"), (Dialog.SuccessRate.Text, Dialog.SelectedCoolantCount.Text));

        Confirm();
        var request = Assert.Single(backend.Crafted);
        Assert.Equal([1u, 5u, 2u], request.CraftingMaterials.Select(material => (uint)material.Quantity));
        Assert.False(Dialog.IsActivated);
        Assert.True(screens.GetInChildren<RewardsView>()!.IsActivated);
        Assert.Equal([true], answers);
    }

    [Fact]
    public void After_crafting_the_tab_is_selected_until_the_inventory_is_loaded_and_then_an_item()
    {
        world.Run(() => ((StandInAccount.StandInInventory)ServiceLocator.Resolve<IInventoryService>()).Delay = 3);
        backend.Craft = () => new() { Results = { SampleAsset("gadget_grenade_name1_epic") } };
        Open("blueprint_epic_1");
        Confirm();
        var inventory = screens.GetInChildren<InventoryView>()!;
        for (var press = 0; press < 12 && !inventory.IsInteractable; press++)
        {
            player.Submit();
            Wait();
        }

        Assert.Same(inventory.Tab[InventoryTab.Crafting].Toggle.Object, world.Selection.Selected);
        for (var i = 0; i < 3; i++)
            Wait();

        Assert.NotNull(world.Selection.Selected?.Get<InventoryItemView>());
    }

    [Fact]
    public void Nothing_is_sent_before_the_player_has_confirmed()
    {
        Open("blueprint_epic_1");
        player.Submit();
        Wait();
        player.Cancel();
        Wait();
        Assert.True(Dialog.IsInteractable);

        player.Cancel();
        Wait();
        Assert.False(Dialog.IsActivated);
        Assert.Equal([false], answers);
        Assert.Empty(backend.Crafted);
    }

    public static TheoryData<string, string> Failures => new()
    {
        { "no response", "api_error_change_unconfirmed" },
        { "no materials", "ui_crafting_service_insufficient_materials_error" },
        { "refused", "ui_crafting_service_general_error" },
        { "failed without a result", "ui_crafting_service_general_error" },
    };

    [Theory]
    [MemberData(nameof(Failures))]
    public void A_failure_is_reported_once_and_all_buttons_still_work(string failure, string term)
    {
        Fail(failure);
        for (var turn = 1; turn <= 2; turn++)
        {
            Open("blueprint_epic_1");
            Confirm();
            Assert.Equal(turn, backend.Crafted.Count);
            Assert.Contains(world.Translations[term], world.View.Screen.Items.ToArray().Select(item => item.Text));

            player.Submit();
            Wait();
            Assert.True(screens.GetInChildren<InventoryView>()!.IsInteractable);
            Assert.Equal(turn, answers.Count);
        }
    }

    [Theory]
    [MemberData(nameof(Failures))]
    public void A_crate_that_can_not_be_opened_shows_the_reason(string failure, string term)
    {
        Fail(failure);
        var inventory = world.Run(() => (InventoryViewModel)ServiceLocator.Resolve<IInventoryViewModel>());
        world.Run(() => inventory.SelectTabCommand.Execute(InventoryTab.Crates));
        Wait();
        for (var turn = 1; turn <= 2; turn++)
        {
            world.Run(inventory.ItemDetailsViewModel.ItemActionCommand.Execute);
            Wait();
            Assert.Equal(turn, backend.Crafted.Count);
            Assert.Contains(world.Translations[term], world.View.Screen.Items.ToArray().Select(item => item.Text));

            player.Submit();
            Wait();
        }
    }

    [Fact]
    public void The_details_of_a_material_keep_the_selection_until_they_are_closed()
    {
        Open("blueprint_epic_1");
        var cell = Dialog.MaterialsRequiredGroup.Views[0].Cell.Button;
        world.Run(() => world.Selection.Select(cell.Object));
        player.Submit();
        Wait();
        var information = screens.GetInChildren<ItemInfoView>()!;
        foreach (var way in new Vector2[] { new(0, 1), new(-1, 0), new(0, -1), new(1, 0) })
        {
            player.Steer(way);
            Assert.Same(information, world.Selection.Selected?.GetInParents<ItemInfoView>());
        }

        player.Cancel();
        Wait();
        Assert.Equal((false, true), (information.IsActivated, Dialog.IsInteractable));
        Assert.Same(cell.Object, world.Selection.Selected);
    }

    [Fact]
    public void Materials_that_disappear_while_the_dialog_is_open_can_not_be_used()
    {
        Open("blueprint_epic_1");
        world.Run(Dialog.IncrementCoolantCountButton.Use);
        Change("part_coolant_epic", 0);
        Assert.Contains(world.Translations["ui_crafting_item_reset_item_unavailable"], world.View.Screen.Items.ToArray().Select(item => item.Text));

        player.Submit();
        Wait();
        Assert.Equal(("60%", "x0", true), (Dialog.SuccessRate.Text, Dialog.SelectedCoolantCount.Text, Dialog.OkButton!.Button.Reacts));

        Change("part_blastdust_epic", 4);
        Assert.False(Dialog.OkButton.Button.IsInteractable);
    }

    private Borvane.Protocol.Assets.Asset SampleAsset(string id) => world.Run(() => Samples.Item(id).ToAsset(1));

    private void Open(string blueprint)
    {
        world.Run(() =>
        {
            var crafting = screens.GetInChildren<BlueprintCraftingViewModelProvider>()!.ViewModel;
            crafting.Show(Bag.FindByItemId("id_item_" + blueprint)!).Subscribe(this, answers.Add);
        });
        Wait();
        Assert.True(Dialog.IsInteractable);
    }

    /// <summary>Confirms the crafting, then the question whether the player is sure.</summary>
    private void Confirm()
    {
        player.Submit();
        Wait();
        player.Submit();
        Wait();
    }

    private void Fail(string failure) => backend.Craft = () => failure switch
    {
        "no response" => throw new WebRequestException("No response."),
        "no materials" => new() { Status = CraftingStatus.InsufficientMaterials },
        "refused" => new() { Status = CraftingStatus.RequestFailure },
        _ => new() { Status = CraftingStatus.CraftFailure },
    };

    private void Change(string id, int quantity)
    {
        world.Run(() => Bag.UpdateUnequippedItem(Bag.FindByItemId("id_item_" + id)! with { Quantity = quantity }, notify: true));
        for (var i = 0; i < 3; i++)
            Wait();
    }

    private void Wait()
    {
        for (var i = 0; i < 20; i++)
            world.Step(0.05);
    }
}
