using System.Text.RegularExpressions;
using Borvane.Client.Season;
using Borvane.Client.Services;
using Borvane.Client.Shop;
using Borvane.Client.Ui;
using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Protocol.Inventory;
using Borvane.Protocol.Platform.Shop;
using Borvane.Protocol.Progression;
using Borvane.Tests.Gallery;
using WQZ;

namespace Borvane.Tests.Client;

/// <summary>Purchases from a backend that is slow, refuses, or never answers.</summary>
public sealed class PurchaseTests : IDisposable
{
    private const int PrismsLeft = 77;

    private StagedScreen staged = null!;
    private string path = "";

    private World World => staged.World;

    public void Dispose() => staged.Dispose();

    public static TheoryData<string, Impatience> Cases => new(
        from goods in new[] { "crate", "premium", "level" }
        from way in System.Enum.GetValues<Impatience>()
        select (goods, way));

    [Theory]
    [MemberData(nameof(Cases))]
    public void A_purchase_is_sent_and_paid_once_even_if_the_player_presses_again(string goods, Impatience way)
    {
        Open(goods);
        var answer = staged.Web.Hold(path);
        Press(goods);
        if (way == Impatience.PressesTwice)
            Press(goods);

        Confirm();
        if (way == Impatience.LeavesAndComesBack)
            LeaveAndComeBack();

        if (way != Impatience.PressesTwice)
        {
            staged.Run(2);
            Press(goods);
            staged.Run(1);
            Assert.False(IsAsked);
        }

        World.Run(answer);
        staged.Run(1);
        Assert.Single(staged.Web.Sent, sent => sent.Request == $"POST {path}");
        Assert.Equal(PrismsLeft, Prisms);
    }

    [Theory]
    [InlineData("crate")]
    [InlineData("premium")]
    [InlineData("level")]
    public void A_purchase_without_a_response_shows_an_error_and_can_be_repeated(string goods)
    {
        Open(goods);
        staged.Web.Hold(path);
        Press(goods);
        Confirm();
        staged.Run(31);
        Assert.Contains("No confirmation", staged.Texts);
        Confirm();

        staged.Web.Hold(path)();
        Press(goods);
        Confirm();
        Assert.Equal(PrismsLeft, Prisms);
    }

    [Fact]
    public void The_shop_shows_which_purchase_waits_for_its_response()
    {
        Open("crate");
        staged.Web.Hold(path);
        Press("crate");
        Confirm();
        var button = World.Scenes.FindComponent<ShopItemEntryView>()!.PurchaseButton;
        Assert.True(button.IsBusy);
        staged.Run(31);
        Confirm();
        Assert.False(button.IsBusy);
    }

    [Fact]
    public void A_purchased_item_is_not_offered_again_after_its_response_was_lost()
    {
        Open("premium");
        var season = World.Run(() => ServiceLocator.Resolve<ISeasonPassService>().SeasonPassProgress.Value!.Clone());
        season.PremiumPathPurchased = true;
        staged.Web.Answer($"/api/v1/season-pass/progress/{season.SeasonPassId}", season);
        staged.Web.Fail(path, 0);
        Press("premium");
        Confirm();
        Confirm();
        Assert.False(World.Scenes.FindComponent<SeasonPassPanelView>()!.PremiumPurchaseButton.Object.IsActive);
    }

    [Theory]
    [InlineData("crate", 1, "The purchase did not go")]
    [InlineData("crate", 2, "sold out")]
    [InlineData("crate", 4, "The purchase did not go")]
    [InlineData("premium", 2, "The purchase did not go")]
    [InlineData("premium", 5, "season")]
    [InlineData("level", 6, "level")]
    public void A_refused_purchase_costs_nothing_and_shows_the_reason(string goods, int status, string reason)
    {
        Open(goods);
        var before = Prisms;
        staged.Web.Answer(path, goods == "crate"
            ? new ShopItemPurchaseResponse { Status = (ShopItemPurchaseStatus)status }
            : new SeasonPassPurchaseResponse { Status = (SeasonPassPurchaseStatus)status });
        Press(goods);
        Confirm();
        Assert.True(IsAsked);
        Assert.Contains(reason, staged.Texts);
        Confirm();
        Assert.Equal(before, Prisms);
    }

    private int Prisms => World.Run(() => ServiceLocator.Resolve<IInventoryRepository>().FindByItemId("id_item_currency_hard")!.Quantity);

    [Fact]
    public void The_question_before_a_purchase_names_the_item_and_its_price()
    {
        Open("crate");
        Press("crate");
        staged.Run(1);
        Assert.Matches("Crate.*for 60 Prisms", staged.Texts);
    }

    [Fact]
    public void The_player_is_asked_again_if_the_price_changes_before_the_answer()
    {
        Open("crate");
        Press("crate");
        staged.Run(1);
        World.Run(() =>
        {
            var shop = ServiceLocator.Resolve<IShopService>();
            var listing = shop.ShopItemsDetails.Value!.Clone();
            foreach (var goods in listing.ShopItems)
                goods.CurrencyOptions[0].Price = 70;

            staged.Web.Answer("/api/v1/shop/", listing);
            shop.FetchShopItems().Subscribe();
        });
        Confirm();
        Assert.Contains("for 70 Prisms", staged.Texts);
        Assert.DoesNotContain(staged.Web.Sent, sent => sent.Request == $"POST {path}");

        Confirm();
        Assert.Equal(PrismsLeft + 60 - 70, Prisms);
    }

    [Fact]
    public void The_analytics_contain_all_buttons_that_were_clicked_before_a_purchase()
    {
        using var backend = new Backend();
        Open("crate");
        World.Run(() =>
        {
            ServiceLocator.Register(backend.Profile);
            ServiceLocator.Register(new MatchSessionModel());
            World.Place(new SceneObject("analytics")).Add(new ClientAnalyticsService());
        });
        staged.Run(0.1);
        foreach (var answer in (Func<GenericPopupView, ButtonUi>[])[box => box.CancelButton!, box => box.CancelButton!, box => box.OkButton])
        {
            Press("crate");
            staged.Run(1);
            World.Run(() => answer(World.Selection.Selected!.GetInParents<GenericPopupView>()!).Button.Use());
            staged.Run(1);
        }

        var clicks = backend.Await("/applications/game/events").Single().Text;
        Assert.Equal(["buy", "cancel", "buy", "cancel", "buy", "ok"], Regex.Matches(clicks, """btn_name":"(\w+)""").Select(click => click.Groups[1].Value));
    }

    private bool IsAsked => World.Selection.Selected?.GetInParents<GenericPopupView>() is { IsActivated: true };

    private void Open(string goods)
    {
        staged = new(goods == "crate" ? "shop" : "season");
        path = goods switch
        {
            "crate" => "/api/v1/shop/purchase",
            "premium" => "/api/v1/season-pass/purchase/premium",
            _ => "/api/v1/season-pass/purchase/catch-up",
        };
        World.Run(() =>
        {
            var bag = ServiceLocator.Resolve<IInventoryRepository>();
            var price = goods switch { "premium" => 300, _ => 60 };
            bag.UpdateUnequippedItem(bag.FindByItemId("id_item_currency_hard")! with { Quantity = PrismsLeft + price }, notify: true);
            var purse = bag.FindByItemId("id_item_currency_hard")!.ToAsset(PrismsLeft);
            staged.Web.Answer(path, goods == "crate"
                ? new ShopItemPurchaseResponse { PurchasedItems = { Samples.Item("supply_crate_hero_perk_uncommon").GenerateEmbeddedAsset(1) } }
                : new SeasonPassPurchaseResponse { PlayerInventory = new PlayerInventory { Assets = { purse } } });
        });
    }

    private void Press(string goods)
    {
        World.Run(() => (goods switch
        {
            "crate" => World.Scenes.FindComponent<ShopItemEntryView>()!.PurchaseButton,
            "premium" => World.Scenes.FindComponent<SeasonPassPanelView>()!.PremiumPurchaseButton,
            _ => SeasonFlowTests.FindLevel(World, 7).CatchUpButton,
        }).Use());
        staged.Run(0.1);
    }

    /// <summary>Presses the selected button of the open dialog.</summary>
    private void Confirm()
    {
        staged.Run(1);
        World.Run(() => World.Selection.Selected!.Get<Button>()!.Use());
        staged.Run(1);
    }

    private void LeaveAndComeBack()
    {
        var navigator = World.Scenes.FindComponent<NavigatorViewModelProvider>()!.ViewModel;
        var here = navigator.CurrentRoute.Value!;
        var elsewhere = World.Run(() =>
        {
            var place = World.Scenes.FindComponent<NavigatorViewModelProvider>()!.Object.AddChild("elsewhere");
            return place.Add(new PanelRoute { View = place.AddChild("view").Add(new EmptyReactiveView()) });
        });
        World.Run(() => navigator.NavigateTo(elsewhere));
        staged.Run(1);
        Assert.False(here.IsActivated.Value);
        World.Run(() => navigator.NavigateBack());
        staged.Run(1);
    }
}
