using Borvane.Client.Crafting;
using Borvane.Client.Inventory;
using Borvane.Client.Rewards;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Protocol.Crafting;
using Borvane.Tests.Gallery;
using Google.Protobuf.WellKnownTypes;
using WQZ;

namespace Borvane.Tests.Client;

/// <summary>Crafting shells on a market with changing prices, only with the keyboard.</summary>
public sealed class ShellCraftingTests : IDisposable
{
    private readonly World world = new(new WorldOptions { Content = GameContent.All, StartUtc = new(2026, 6, 15, 14, 37, 0, DateTimeKind.Utc) });
    private readonly TestKeys player;
    private readonly SceneObject screens = new("screens");
    private readonly StandInMarket market = new();
    private readonly List<bool> answers = [];

    public ShellCraftingTests()
    {
        player = new(world);
        world.Run(() =>
        {
            PopupLayer.AddTo(world.Scenes.Active);
            InventoryScreens.Open(world.Place(screens).Add(new ScreenRoot()), () => InventoryScreens.Show(InventoryTab.Crafting));
            RewardsScreen.AddTo(screens.Get<ScreenRoot>()!);
            ServiceLocator.Register<ICraftingService>(market);
        });
        Wait(1);
    }

    private ShellCraftingView Dialog => screens.GetInChildren<ShellCraftingView>()!;

    private BondingCurveView Market => Dialog.BondingCurveView;

    private CraftingConfirmationPopupView Question => screens.GetInChildren<CraftingConfirmationPopupView>()!;

    private string Texts => string.Concat(world.View.Screen.Items.ToArray().Select(item => item.Text));

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_price_that_changes_during_the_question_is_shown_and_has_to_be_confirmed()
    {
        market.Price = (25, 0, 10);
        market.Craft = () => new() { Results = { world.Run(() => Samples.Item("part_shells").GenerateEmbeddedAsset(3)) } };
        Open();
        player.Steer(Vector2.UnitY);
        player.Steer(Vector2.UnitY);
        player.Submit();
        player.Submit();
        Assert.Equal(("x3", "75 / 340"), (Market.CraftQuantityLabel.Text, Market.AvailableOverTotalCostLabel.Text));

        player.Steer(-Vector2.UnitY);
        player.Steer(-Vector2.UnitY);
        player.Submit();
        Wait(1);
        Assert.Contains("75", Texts);
        Assert.True(Question.OkButton.Button.Reacts);

        // The backend is slow to send the next price.
        market.Price = (30, 20, 40);
        market.Delay = 2;
        Wait(10);
        Assert.Equal((false, true), (Question.OkButton.Button.Reacts, Question.OkButton.Button.IsBusy));
        player.Submit();
        Wait(2);
        Assert.Empty(market.Crafted);
        Assert.Contains("This costs 90", Texts);
        Assert.Contains(world.Translations["ui_crafting_shell_confirmation_price_change"], Texts);

        player.Submit();
        Wait(4);
        var request = Assert.Single(market.Crafted);
        Assert.Equal((3u, 90u), (request.CraftQuantity, (uint)Assert.Single(request.CraftingMaterials).Quantity));
        Assert.True(screens.GetInChildren<RewardsView>()!.IsActivated);
        Assert.Equal([true], answers);
    }

    public static TheoryData<string> Failures => new("refused", "without a time", "no response");

    [Theory]
    [MemberData(nameof(Failures))]
    public void A_missing_price_is_reported_once_and_requested_until_it_arrives(string failure)
    {
        market.Spoil = price =>
        {
            if (failure == "no response")
                throw new WebRequestException("No response.");

            price.Status = failure == "refused" ? BondingCurveStatus.Failed : price.Status;
            price.NextRefreshTime = null;
        };
        Open();
        var message = world.Translations["ui_crafting_service_request_bonding_curve_error"];
        Assert.Contains(message, Texts);
        player.Submit();
        Wait(5);
        Assert.DoesNotContain(message, Texts);
        Assert.False(Dialog.OkButton!.Button.Reacts);

        market.Spoil = static _ => { };
        Wait(2);
        Assert.True(Dialog.OkButton.Button.Reacts);
        Assert.All(Market.Tab.Values, tab => Assert.True(tab.Reacts));
    }

    [Fact]
    public void Shells_can_be_crafted_although_the_clock_is_ahead()
    {
        market.Price = (12, 0, -90);
        Open();
        Wait(5);
        Assert.True(Dialog.OkButton!.Button.Reacts);
    }

    [Fact]
    public void Returning_to_the_market_shows_a_price_after_leaving_during_a_request()
    {
        market.Delay = 20;
        Open();
        player.Cancel();
        Wait(1);
        Assert.Equal([false], answers);

        market.Delay = 0;
        Open();
        Assert.True(Dialog.OkButton!.Button.Reacts);
    }

    [Fact]
    public void The_question_shows_when_the_player_no_longer_has_enough_fragments()
    {
        Open();
        player.Submit();
        Wait(1);
        world.Run(() =>
        {
            var bag = ServiceLocator.Resolve<IInventoryRepository>();
            bag.UpdateUnequippedItem(bag.FindByItemId("id_item_part_fragments")! with { Quantity = 11 }, notify: true);
        });
        Wait(3);
        Assert.Contains(world.Translations["ui_crafting_shell_confirmation_insufficient_fragments"], Texts);
        Assert.False(Question.OkButton.Button.Reacts);

        player.Cancel();
        Wait(1);
        Assert.Equal("12 / 11", Market.AvailableOverTotalCostLabel.Text);
        Assert.True(Dialog.IsInteractable);
        Assert.False(Dialog.OkButton!.Button.Reacts);
    }

    [Fact]
    public void The_chart_shows_the_period_of_its_tab_and_the_last_day_ends_with_the_current_price()
    {
        Open();
        Assert.Equal(12, Market.Chart.Series[0].Values[^1]);
        Assert.Equal(world.Clock.LocalNow, Market.Chart.Series[0].Times[^1], TimeSpan.FromSeconds(3));

        world.Run(() => Market.Tab[BondingCurveIntervalType.Days7].Use());
        Wait(1);
        Assert.Equal(new(2026, 6, 8), Market.Chart.Series[0].Times[0]);
        Assert.Equal([BondingCurveIntervalType.Day1, BondingCurveIntervalType.Days7], market.Asked.Select(request => request.IntervalType));
    }

    public static TheoryData<BondingCurveIntervalType, string?, string, string> Times => new()
    {
        { BondingCurveIntervalType.Day1, null, "2026-06-14T14:00Z", "2026-06-15T14:00Z" },
        { BondingCurveIntervalType.Days7, null, "2026-06-08T00:00Z", "2026-06-15T00:00Z" },
        { BondingCurveIntervalType.Days30, null, "2026-05-16T00:00Z", "2026-06-15T00:00Z" },
        { BondingCurveIntervalType.Day1, "2026-06-15T12:00Z", "2026-06-15T13:00Z", "2026-06-15T14:00Z" },
        { BondingCurveIntervalType.Day1, "2026-06-15T13:00Z", "2026-06-15T14:00Z", "2026-06-15T14:00Z" },
        { BondingCurveIntervalType.Day1, "2026-06-15T17:00Z", "2026-06-15T14:00Z", "2026-06-15T14:00Z" },
    };

    [Theory]
    [MemberData(nameof(Times))]
    public void Only_new_prices_are_requested(BondingCurveIntervalType interval, string? last, string from, string to) => world.Run(() =>
    {
        BondingCurvePoint[] known = last is null ? [] : [new() { Timestamp = Read(last) }];
        var request = ShellCraftingModel.FormBondingCurveRequest("fragments", "shells", known, interval, getCurrentPrice: true);
        Assert.Equal((Read(from), Read(to)), (request.FromTime, request.ToTime));
    });

    private static Timestamp Read(string time) => Timestamp.FromDateTimeOffset(DateTimeOffset.Parse(time, null));

    private void Open()
    {
        world.Run(() =>
        {
            var blueprint = ServiceLocator.Resolve<IInventoryRepository>().FindByItemId("id_item_blueprint_shells")!;
            screens.GetInChildren<ShellCraftingViewModelProvider>()!.ViewModel.Show(blueprint).Subscribe(this, answers.Add);
        });
        Wait(1);
    }

    private void Wait(double seconds)
    {
        for (var time = 0.0; time < seconds; time += 0.05)
            world.Step(0.05);
    }
}
