using System.Reactive;
using System.Reactive.Linq;
using Borvane.Client.Heroes;
using Borvane.Client.Services;
using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;
using Borvane.Protocol.Authentication;
using Borvane.Protocol.Inventory;
using Borvane.Protocol.Platform.Inventory;
using Borvane.Protocol.Platform.Shop;
using Borvane.Protocol.Progression;
using Borvane.Protocol.Quests;
using WQZ;

namespace Borvane.Tests.Client.Services;

public sealed class BackendServiceTests : IDisposable
{
    private const string Coins = "id_item_currency_soft";
    private const string Hero = "id_item_hero_bao";
    private const string Grenade = "id_item_gadget_grenade_name1_epic";

    private readonly Account account = new(isOffline: false);

    public BackendServiceTests()
    {
        account.Web.Answer("/api/v1/quest/get_daily", new GetDailyQuestResponse { ProgressionData = new() });
        account.Web.Answer("/api/v1/shop/", new ShopItemsResponse { ShopItems = { new ShopItem() }, ShopGroups = { [""] = new() } });
    }

    public void Dispose() => account.Dispose();

    /// <summary>
    /// All requests to the backend: the name of the call, the address, and whether it is sent with the player's authorization.
    /// </summary>
    public static TheoryData<string, string, bool> Requests => new()
    {
        { "ping", "GET /api/v1/ping", false },
        { "flags", "GET /api/v1/player/flags", true },
        { "profile", "GET /api/v1/player/profile?wallet=a%20%26b", true },
        { "connect", "POST /api/v1/auth/connect", true },
        { "season config", "GET /api/v1/season-pass/config", true },
        { "season premium", "POST /api/v1/season-pass/purchase/premium", true },
        { "season catch-up", "POST /api/v1/season-pass/purchase/catch-up", true },
        { "season reward", "POST /api/v1/season-pass/claim-reward", true },
        { "old rewards", "GET /api/v1/season-pass/claim-old-rewards", true },
        { "quests", "POST /api/v1/quest/get_daily", true },
        { "claim quests", "POST /api/v1/quest/claim", true },
        { "refresh quests", "POST /api/v1/quest/refresh", true },
        { "craft", "POST /api/v1/inventory/craft", true },
        { "prices", "POST /api/v1/bondingcurve/token/get-batch-price", true },
        { "price", "POST /api/v1/bondingcurve/token/get-price-detail", true },
        { "gift", "POST /api/v1/rewards/daily/info", true },
        { "claim gift", "POST /api/v1/rewards/daily/claim", true },
        { "shop", "GET /api/v1/shop/", true },
        { "buy", "POST /api/v1/shop/purchase", true },
        { "level", "GET /api/v1/playerprogression/progress", true },
        { "level up", "POST /api/v1/playerprogression/levelup", true },
        { "level reward", "POST /api/v1/playerprogression/claim", true },
    };

    [Theory]
    [MemberData(nameof(Requests))]
    public void Each_request_has_the_right_path_and_authorization(string asked, string request, bool isAuthorised)
    {
        account.World.Run(() => account.Session.AuthorizationId.Value = "key");
        account.World.Run(() => ServerApiHelper.AuthorizedRequestHeaders);

        // Most responses are empty here, and some services reject those.
        account.Await(() => Ask(asked).Catch(static (RefusedReplyException _) => Observable.Return(Unit.Default)));
        Assert.Equal((request, isAuthorised ? "key" : null), (account.Web.Sent[^1].Request, account.Web.Sent[^1].Key));
    }

    [Fact]
    public void Requests_before_the_login_wait_for_it()
    {
        account.Web.Answer("/api/v1/quest/claim", new ClaimQuestResponse { Status = ClaimQuestStatus.ClaimSuccess });
        account.World.Run(() => account.Session.AuthorizationId.Value = "");
        account.World.Run(() => account.Get<IQuestService>().ClaimQuests(["a"], false).Subscribe());
        Assert.Empty(account.Web.Sent);

        account.World.Run(() => account.Session.AuthorizationId.Value = "granted");
        Assert.Equal("granted", Assert.Single(account.Web.Sent).Key);
    }

    [Fact]
    public void Only_a_successful_login_authorizes_requests()
    {
        var token = new NexaportAccessToken { AccessToken = "jwt" };
        var api = account.Get<IApiService>();
        account.Web.Answer("/api/v1/auth/login", new AuthResponse { Status = AuthResponse.Types.Status.ClientUpdateRequired });
        Assert.Equal(AuthResponse.Types.Status.ClientUpdateRequired, account.Await(() => api.NexaportLogin(token)).Status);
        Assert.Equal("", account.Web.Sent[^1].Key);

        account.Web.Answer("/api/v1/auth/login", new AuthResponse { Authorization = new() { AuthorizationId = "granted" } });
        account.Await(() => api.NexaportLogin(token));
        account.Await(() => api.FetchPlayerProfile("0xabc"));
        Assert.Equal("granted", account.Web.Sent[^1].Key);
        Assert.Equal(account.World.Options.AppVersion, VersionOf(AuthRequest.Parser.ParseFrom(account.Web.Sent[^2].Body)));

        foreach (var half in new[] { new AuthResponse(), new AuthResponse { Authorization = new() { PlayerId = "me" } } })
        {
            account.Web.Answer("/api/v1/auth/login", half);
            Assert.Throws<RefusedReplyException>(() => account.Await(() => api.NexaportLogin(token)));
        }
    }

    [Theory]
    [InlineData(0, ApiErrorCode.RequestTimeout)]
    [InlineData(408, ApiErrorCode.RequestTimeout)]
    [InlineData(400, ApiErrorCode.BadRequest)]
    [InlineData(401, ApiErrorCode.Unauthorized)]
    [InlineData(500, ApiErrorCode.Unknown)]
    public void A_failed_request_has_the_error_code_for_its_status(int status, ApiErrorCode code)
    {
        account.Web.Fail("/api/v1/shop/", status);
        account.Web.Fail("/api/v1/ping", status);
        var error = Assert.Throws<WebRequestException>(() => account.Await(account.Get<IShopService>().FetchShopItems));
        Assert.Equal(code, account.World.Run(() => new ApiException(error, error.Status)).ApiErrorCode);
        Assert.False(account.Await(account.Get<IApiService>().CanReachServer));
    }

    [Fact]
    public void A_backend_that_never_responds_counts_as_unreachable()
    {
        account.Web.Hold("/api/v1/ping");
        bool? isReachable = null;
        account.World.Run(() => account.Get<IApiService>().CanReachServer().Subscribe(answer => isReachable = answer));
        account.World.Step(31);
        Assert.False(isReachable);
    }

    [Fact]
    public void The_inventory_includes_the_equipment_of_heroes()
    {
        var heroes = new[] { account.Own(Hero), account.Own("id_item_hero_cyber") };
        var grenade = account.Own(Grenade);
        var worn = heroes.Select(hero => new PlayerEquippedItem { EquippedAsset = account.Describe(grenade), HostAssetId = hero.InventoryItemId!.Id });

        // A proxy in between has duplicated the list.
        Asset[] owned = [.. heroes.Select(hero => account.Describe(hero)), account.Describe(grenade, 3), account.Describe(account.Own(Coins), 0)];
        account.Web.Answer("/api/v1/inventory/get-full", new InventoryResponse { PlayerInventory = new() { Assets = { owned, owned } } });
        account.Web.Answer("/api/v1/inventory/get-full-equipment", new GetFullEquipmentResponse
        {
            AllPlayerEquipment = new() { EquippedItems = { worn, worn } },
        });
        account.World.Run(() => StarterLoadOut.Select(heroes[0]));
        account.Await(account.Get<IInventoryService>().FetchInventory);
        Assert.Equal(Grenade, account.World.Run(() => account.Get<PlayerLoadOutSelectionModel>().Describe("")).GadgetItemId);
        Assert.Equal((1, 3, 0), (account.Count(Hero), account.Count(Grenade), account.Count(Coins)));
        Assert.All(heroes, hero => Assert.Equal([grenade.InventoryItemId!.Id], account.Progress.GetCharacterEquipment(hero.InventoryItemId!.Id)!.Gadgets));
        Assert.Contains(account.Bag.UnequippedItems, item => item.ItemData is BlueprintData && item.ItemData.Id.Contains("perk", StringComparison.Ordinal));
    }

    /// <summary>An empty response parses as a valid message: it must neither empty the bag nor count as a purchase.</summary>
    [Fact]
    public void A_response_without_its_lists_counts_as_a_failure()
    {
        var hero = account.Own(Hero);
        var grenade = account.Own(Grenade);
        var inventory = account.Get<IInventoryService>();
        account.World.Run(() => account.Bag.UpdateEquippedItems([grenade with { IsEquipped = true, HostId = "hero/1" }]));
        account.World.Run(() => account.Progress.UpdateCharacterEquippedGadget("hero/1", true));

        Assert.Throws<RefusedReplyException>(() => account.Await(inventory.FetchInventory));
        Assert.Equal(1, account.Count(Hero));
        Assert.Equal(LevelUpStatus.LevelUnknownError, account.Await(() => account.Get<IPlayerProgressionService>().LevelUp(new())).Status);
        Refuses(() => inventory.EquipItems([grenade], "", hero.InventoryItemId!.Id, "", 1));
        Refuses(() => account.Get<ISeasonPassService>().ClaimSeasonPassPathReward(new()));
        Refuses(() => account.Get<ISeasonPassService>().PurchaseSeasonPassPremium(new()));
        Refuses(() => account.Get<IShopService>().PurchaseShopItems(new()));
        Refuses(() => account.Get<IQuestService>().RefreshQuests());
        Refuses(() => account.Get<ICraftingService>().Craft(new()));

        account.Web.Answer("/api/v1/inventory/get-full", new InventoryResponse { PlayerInventory = new() { Assets = { account.Describe(hero) } } });
        account.Web.Fail("/api/v1/inventory/get-full-equipment", 500);
        Assert.Throws<WebRequestException>(() => account.Await(inventory.FetchInventory));
        Assert.Single(account.Progress.GetCharacterEquipment("hero/1")!.Gadgets);

        void Refuses<T>(Func<IObservable<T>> change) => Assert.Throws<RefusedReplyException>(() => account.Await(change));
    }

    [Fact]
    public void An_incomplete_response_does_not_end_the_current_season()
    {
        const string config = "/api/v1/season-pass/config";
        const string progress = "/api/v1/season-pass/progress/s";
        var season = account.Get<ISeasonPassService>();
        account.Web.Answer(config, new SeasonPassConfigResponse { SeasonPassId = "s", Config = new() });
        account.Await(season.FetchSeasonPassConfig);

        // There is no season yet.
        account.Web.Fail(progress, 404);
        account.Await(season.FetchSeasonPassProgress);
        Assert.False(season.HasActiveSeasonPass.Value);

        account.Web.Answer(progress, new SeasonPassProgressResponse { SeasonPassId = "s", EndTime = new() { Seconds = 4000000000 } });
        account.Await(season.FetchSeasonPassProgress);

        foreach (var half in new[] { new SeasonPassConfigResponse(), new() { SeasonPassId = "s" } })
        {
            account.Web.Answer(config, half);
            Assert.Throws<RefusedReplyException>(() => account.Await(season.FetchSeasonPassConfig));
        }

        account.Web.Answer(progress, new SeasonPassProgressResponse { SeasonPassId = "s" });
        Assert.Throws<RefusedReplyException>(() => account.Await(season.FetchSeasonPassProgress));
        Assert.True(season.HasActiveSeasonPass.Value);
    }

    [Fact]
    public void Removing_items_sends_the_remaining_count()
    {
        var coins = account.Own(Coins, 2);
        account.Web.Answer("/api/v1/inventory/item/add", new InventoryResponse { PlayerInventory = new() { Assets = { account.Describe(coins, 0) } } });
        account.Await(() => account.Get<IInventoryService>().RemoveItems([coins with { Quantity = 3 }]));
        Assert.Equal(0u, AddAssetsRequest.Parser.ParseFrom(account.Web.Sent[^1].Body).Assets.Single().Quantity);
        Assert.Contains(account.Lines, line => line.StartsWith("Insufficient quantity", StringComparison.Ordinal) && line.EndsWith('3'));
        Assert.Equal(0, account.Count(Coins));

        account.Await(() => account.Get<IInventoryService>().RemoveItems([coins]));
        Assert.Single(account.Web.Sent);
    }

    [Fact]
    public void The_lobby_requests_quests_after_the_heroes_are_known()
    {
        var hero = account.Own(Hero);
        account.Web.Answer("/api/v1/inventory/get-full", new InventoryResponse { PlayerInventory = new() { Assets = { account.Describe(hero) } } });
        account.Web.Answer("/api/v1/inventory/get-full-equipment", new GetFullEquipmentResponse { AllPlayerEquipment = new() });
        account.Web.Answer("/api/v1/season-pass/config", new SeasonPassConfigResponse { SeasonPassId = "id_season_01", Config = new() });
        account.Web.Answer("/api/v1/season-pass/progress/id_season_01", new SeasonPassProgressResponse { SeasonPassId = "id_season_01", EndTime = new() });
        account.Await(ServerApiSequenceHandler.FetchPlayerData);
        var quests = account.Web.Sent.Single(sent => sent.Request.EndsWith("get_daily", StringComparison.Ordinal));
        Assert.Equal(1u, GetDailyQuestRequest.Parser.ParseFrom(quests.Body).HeroCount);
        Assert.Contains(account.Web.Sent, sent => sent.Request == "GET /api/v1/season-pass/progress/id_season_01");
        Assert.True(account.Session.HasFetchedPlayerData.Value && account.Session.HasFetchedDailyReward.Value);

        account.Web.Fail("/api/v1/rewards/daily/info", 500);
        Assert.Throws<WebRequestException>(() => account.Await(ServerApiSequenceHandler.FetchPlayerData));
        Assert.True(account.Session.HasFetchedPlayerData.Value && !account.Session.HasFetchedDailyReward.Value);
    }

    private static string VersionOf(AuthRequest request) => $"{request.ClientVersion.Major}.{request.ClientVersion.Minor}.{request.ClientVersion.Patch}";

    private static IObservable<Unit> Ask(string what) => what switch
    {
        "ping" => Get<IApiService>().CanReachServer().AsUnit(),
        "flags" => Get<IApiService>().GetFeatureFlags().AsUnit(),
        "profile" => Get<IApiService>().FetchPlayerProfile("a &b").AsUnit(),
        "connect" => Get<IApiService>().CheckGameAccess("wallet").AsUnit(),
        "season config" => Get<ISeasonPassService>().FetchSeasonPassConfig(),
        "season premium" => Get<ISeasonPassService>().PurchaseSeasonPassPremium(new()).AsUnit(),
        "season catch-up" => Get<ISeasonPassService>().PurchaseSeasonPassCatchUp(new()).AsUnit(),
        "season reward" => Get<ISeasonPassService>().ClaimSeasonPassPathReward(new()).AsUnit(),
        "old rewards" => Get<IPlayerProgressionService>().ClaimUnclaimedRewards().AsUnit(),
        "quests" => Get<IQuestService>().GetDailyQuests().AsUnit(),
        "claim quests" => Get<IQuestService>().ClaimQuests(["a", "b"], false).AsUnit(),
        "refresh quests" => Get<IQuestService>().RefreshQuests().AsUnit(),
        "craft" => Get<ICraftingService>().Craft(new()).AsUnit(),
        "prices" => Get<ICraftingService>().RequestBondingCurve(new()).AsUnit(),
        "price" => Get<ICraftingService>().RequestBondingCurvePrice(new()).AsUnit(),
        "gift" => Get<IDailyRewardService>().FetchDailyRewardData().AsUnit(),
        "claim gift" => Get<IDailyRewardService>().ClaimDailyReward().AsUnit(),
        "shop" => Get<IShopService>().FetchShopItems(),
        "buy" => Get<IShopService>().PurchaseShopItems(new()).AsUnit(),
        "level" => Get<IPlayerProgressionService>().FetchPlayerProgression().AsUnit(),
        "level up" => Get<IPlayerProgressionService>().LevelUp(new()).AsUnit(),
        _ => Get<IPlayerProgressionService>().ClaimPlayerProgressionReward(new()).AsUnit(),
    };

    private static T Get<T>() => ServiceLocator.Resolve<T>();
}
