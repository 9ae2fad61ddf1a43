using System.Reactive.Linq;
using Borvane.Client.Heroes;
using Borvane.Client.Inventory;
using Borvane.Client.Progression;
using Borvane.Client.Services;
using Borvane.Client.Services.Offline;
using Borvane.Client.Shop;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Core;
using WQZ;

namespace Borvane.Tests.Gallery;

/// <summary>The roster of heroes, and the details of a hero.</summary>
internal static class HeroScreens
{
    private const string Warrior = "hero_warrior";

    public static void BuildRoster(ScreenRoot root)
    {
        Register();
        var navigator = root.Object.Add(new NavigatorViewModelProvider());
        var home = root.Add(new Stack()).Object.Add(new EmptyReactiveView());
        navigator.InitialRoute = HeroRosterScreen.AddTo(root, root.Object.Add(new PanelRoute { View = home }));
    }

    /// <summary>A hero that can be transferred, with all slots but one perk in use.</summary>
    public static void BuildDetails(ScreenRoot root)
    {
        Register("gadget_grenade_name1_epic", "perk_gunner_vampire_03", "perk_ace_invigorated_02");
        ServiceLocator.Resolve<HeroRosterInfoModel>().HeroCharacterItemData.Value!.ItemCollection.IsOnChain = true;
        AddDetails(root);
    }

    public static void BuildNewHero(ScreenRoot root)
    {
        Register();
        ServiceLocator.Resolve<HeroRosterInfoModel>().HeroCharacterItemData.Value!.ItemCollection.IsOnChain = false;
        AddDetails(root);
    }

    public static void BuildTransfer(ScreenRoot root)
    {
        Register("gadget_grenade_name1_epic");
        root.Object.Add(new NavigatorViewModelProvider());
        var transfer = HeroTransferScreen.AddTo(root);
        var gadget = new InventoryItemViewModel();
        var item = Samples.Item("gadget_grenade_name1_epic");
        gadget.SetItem(null, item, InventoryItemViewModel.QuantityFormat.None, 1, 1, 0, ServiceLocator.Resolve<IItemRarityClientRepository>());
        var hero = ServiceLocator.Resolve<HeroRosterInfoModel>().HeroViewModel.Value;
        root.Object.Add(new AskOnStart(() => transfer.ViewModel.Show(hero, gadget, new ReactiveCollection<InventoryItem>([hero!.Item!, hero.Item!]))));
    }

    public static void BuildMissingCurrency(ScreenRoot root)
    {
        ServiceLocator.Register(new OpenShopModel(new EmptyRoute()));
        root.Object.Add(new NavigatorViewModelProvider());
        var alert = ShopAlertScreen.AddTo(root);
        root.Object.Add(new AskOnStart(() => alert.ViewModel.Show(Samples.Item("currency_soft"), 250).Select(_ => true)));
    }

    private static void AddDetails(ScreenRoot root)
    {
        var eye = root.Object.AddChild("eye");
        eye.Add(new Camera { Order = -1, HidesOthers = true });
        eye.Add(new CameraBrain());
        eye.Add(new MenuCameraNotifier());
        var navigator = root.Object.Add(new NavigatorViewModelProvider());
        var lobby = root.Object.Add(new PanelRoute { View = root.Add(new Stack(), "lobby").Object.Add(new EmptyReactiveView()) });
        var panels = root.AddLayer("panels");
        var popups = root.AddLayer("popups");
        navigator.InitialRoute = HeroInfoScreen.AddTo(panels, popups, GenericPopup.AddTo(popups), lobby, HeroStage.AddTo(root.Object.AddChild("stage")));
    }

    /// <summary>Registers the services for a player who owns one of everything, and a hero with some equipment.</summary>
    private static void Register(params string[] worn)
    {
        ServiceLocator.Register<ISaveService>(new SaveService());
        var bag = StandInAccount.Register();
        ServiceLocator.Register<IInventoryService>(new EmbeddedInventoryService(ServiceLocator.Resolve<IItemRepository>(), bag));
        ServiceLocator.Register<ICharacterRepository>(World.Current.Assets.All<CharacterRepository>().Single());
        ServiceLocator.Register(new MenuCameraModel());
        ServiceLocator.Register(new HeroRosterInfoModel());

        var hero = bag.FindByItemId("id_item_" + Warrior)!;
        var id = hero.InventoryItemId!.Id;
        bag.AddItems(worn.Select(name => bag.FindByItemId("id_item_" + name)! with { IsEquipped = true, HostId = id }), notify: true);
        var session = ServiceLocator.Resolve<IPlayerSessionModel>();
        session.UpdateCharacterEquippedGadget(id, isEquipping: true);
        session.UpdateCharacterEquippedPerks(id, isEquipping: true);
        var cell = new HeroRosterProfileViewModel();
        cell.SetItem(hero, hero.ItemData!, InventoryItemViewModel.QuantityFormat.None, 1, 0, 0, ServiceLocator.Resolve<IItemRarityClientRepository>());
        ServiceLocator.Resolve<HeroRosterInfoModel>().SetSelectedHeroData(cell);
    }
}
