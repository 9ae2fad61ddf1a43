using System.Reactive.Linq;
using Borvane.Client.Rewards;
using Borvane.Client.Season;
using Borvane.Client.Services;
using Borvane.Client.Services.Offline;
using Borvane.Client.Shop;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;
using Mixed;
using WQZ;

namespace Borvane.Tests.Gallery;

/// <summary>The season from its first level to its end, the shop and the daily gift.</summary>
internal static class SeasonScreens
{
    public static void BuildSeason(ScreenRoot root) => QuestScreens.OpenSeason(root);

    public static void BuildPremium(ScreenRoot root) => QuestScreens.OpenSeason(root, season => season.PremiumPathPurchased = true);

    public static void BuildLastLevel(ScreenRoot root) => QuestScreens.OpenSeason(root, season => season.SeasonPassLevel = 20);

    public static void BuildPremiumOffer(ScreenRoot root) => Ask(root, season => season.ShowPremiumPurchasePopUp(NavigatorOf(root)).Subscribe());

    public static void BuildLevelOffer(ScreenRoot root) => Ask(root, season => season.PanelEntries.Value[7].PurchaseCatchUpCommand.Execute());

    public static void BuildSeasonOver(ScreenRoot root) => Ask(root, season => season.ShowSeasonRollOverPopup());

    public static void BuildNewSeason(ScreenRoot root)
    {
        QuestScreens.OpenSeason(root);
        var popup = root.Object.GetInChildren<GenericPopupViewModelProvider>()!.ViewModel;
        BorvaneAssetWithQuantity[] left = [Leave("currency_soft", 160), Leave("part_fragments", 17)];
        root.Object.Add(new AskOnStart(() => NewSeason.ShowNewSeasonPopup(left, popup, NavigatorOf(root)).Select(_ => true)));

        static BorvaneAssetWithQuantity Leave(string item, uint quantity) =>
            new() { Asset = Samples.Item(item).ToBorvaneAsset(populateItemData: true, populateAssetPath: true), Quantity = quantity };
    }

    public static void BuildShop(ScreenRoot root)
    {
        StandInAccount.Register();
        var web = new ScriptedWeb();
        web.Answer("/api/v1/shop/", EmbeddedShopUtility.GenerateEmbeddedShopItem());
        ServiceLocator.Register(web);
        ServiceLocator.Register(StandInLogin.SignedIn());
        ServiceLocator.Register(new AccessTokenModel());
        var profile = new Profile { MetaServer = new() { Hostname = "backend", Port = 1 } };
        ServiceLocator.Register<IShopService>(new ShopService(new BorvaneShopService(web, profile)));
        var navigator = root.Object.Add(new NavigatorViewModelProvider());
        var (panels, popups) = (root.AddLayer(), root.AddLayer());
        var questions = GenericPopup.AddTo(popups);
        ServiceLocator.Register(new ErrorPopupManager(navigator.ViewModel, questions.ViewModel));
        navigator.InitialRoute = ShopScreen.AddTo(panels, questions);
    }

    public static void BuildGift(ScreenRoot root) => BuildGift(root, hasGift: true);

    public static void BuildNoGift(ScreenRoot root) => BuildGift(root, hasGift: false);

    private static void BuildGift(ScreenRoot root, bool hasGift)
    {
        StandInAccount.Register();
        ServiceLocator.Register<IRewardedVideoModel>(new RewardedVideoModel(new ReactiveProperty<bool>(true), new QuestScreens.ShortVideos()));
        ServiceLocator.Register<IDailyRewardService>(
            new EmbeddedDailyRewardService(ServiceLocator.Resolve<IItemRepository>(), ServiceLocator.Resolve<IInventoryRepository>()));
        var view = Page.Open(root, Awning.Season).Object.Add(new EmptyReactiveView());
        root.Object.Add(new NavigatorViewModelProvider { InitialRoute = root.Object.AddChild("home").Add(new PanelRoute { View = view }) });
        RewardsScreen.AddTo(root);
        var gift = DailyRewardView.AddTo(root);
        var next = hasGift ? 0 : new DateTimeOffset(World.Current.Clock.UtcNow).ToUnixTimeSeconds() + 18760;
        root.Object.Add(new AskOnStart(() => gift.ViewModel
            .Show(new ReactiveProperty<bool>(hasGift), new ReactiveProperty<double>(next))
            .SelectMany(DailyRewardResult.Show)
            .Select(_ => true)));
    }

    /// <summary>Runs an action once the season has been loaded.</summary>
    private static void Ask(ScreenRoot root, Action<SeasonPassPanelViewModel> ask)
    {
        BuildSeason(root);
        root.Object.Add(new RunOnStart(() => World.Current.After(0.5).Subscribe(_ => ask(ServiceLocator.Resolve<SeasonPassPanelViewModel>()))));
    }

    private static Navigator NavigatorOf(ScreenRoot root) => root.Object.Get<NavigatorViewModelProvider>()!.ViewModel;
}
