using System.Reactive.Linq;
using Borvane.Client.Heroes;
using Borvane.Client.Inventory;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Engine;
using Borvane.Game.Core;
using WQZ;

namespace Borvane.Tests.Gallery;

/// <summary>The tabs of the inventory, and its dialogs.</summary>
public static class InventoryScreens
{
    private const MetaState AllHints = MetaState.AboutPerks | MetaState.PerksUpgrading | MetaState.Crafting | MetaState.ShowEquipGrenadePrompt;

    private static IInventoryRepository Bag => ServiceLocator.Resolve<IInventoryRepository>();

    public static Action<ScreenRoot> Tab(InventoryTab tab, InventoryTabFlag disabled = default) => root => Open(root, () => Show(tab, disabled));

    public static void BuildEmpty(ScreenRoot root) => Open(root, () =>
    {
        Bag.SetRepository([]);
        Show(InventoryTab.Crates);
    });

    public static void BuildEquip(ScreenRoot root) => Open(root, () =>
    {
        Show(InventoryTab.Perks);
        var heroes = Bag.Inventory.Value.OfType<InventoryItemCharacter>().Select(hero => Cell<HeroRosterProfileViewModel>(hero)).ToArray();
        var perk = Find("perk_ace_thick_skin_03");
        root.Object.GetInChildren<EquipGadgetPopupViewModelProvider>()!.ViewModel
            .ShowPerkPopup(perk, heroes[0], heroes[1], "ui_inventory_perk_equip_from_another_hero", new(Samples.Item("currency_soft"), 150)).Subscribe();
    });

    public static void BuildInformation(ScreenRoot root) => Open(root, () =>
    {
        Show(InventoryTab.Parts);
        ServiceLocator.Resolve<ItemInfoViewModel>().Show(Cell<InventoryItemViewModel>(Find("part_coolant_epic")), Navigator(root)).Subscribe();
    });

    public static void BuildCrate(ScreenRoot root) => Open(root, () =>
    {
        Show(InventoryTab.Crates);
        ServiceLocator.Resolve<RewardsInfoViewModel>().Show((BlueprintData)Samples.Item("supply_crate_epic"));
    });

    /// <summary>Opens the inventory and then runs an action.</summary>
    /// <param name="count">See <see cref="StandInAccount.Register"/>.</param>
    public static void Open(ScreenRoot root, Action begin, int? count = null)
    {
        StandInAccount.Register(count);
        ServiceLocator.Resolve<IFtueService>().AddState(AllHints);
        var lobby = root.Add(new Stack(), "lobby").Object;
        root.Object.Add(new NavigatorViewModelProvider { InitialRoute = lobby.Add(new PanelRoute { View = lobby.Add(new EmptyReactiveView()) }) });
        var redDots = new InventoryRedDotNotificationViewModel();
        ServiceLocator.Register(redDots);
        redDots.Activate(root.Subscriptions);
        var panels = root.AddLayer();
        var popups = root.AddLayer();
        InventoryScreen.AddTo(panels, popups, GenericPopup.AddTo(popups));
        root.Object.Add(new RunOnStart(begin));
    }

    public static void Show(InventoryTab tab, InventoryTabFlag disabled = default)
    {
        var inventory = ServiceLocator.Resolve<IInventoryViewModel>();
        inventory.InventoryLoadOutModel.SetSelectedHeroAssetId();
        inventory.ShowTab(tab, disabled);
    }

    /// <summary>Marks all items as seen.</summary>
    public static void LookAtAll()
    {
        foreach (var item in ServiceLocator.Resolve<InventoryRedDotNotificationViewModel>().InventoryItemRedDotNotificationViewModels.Value!)
            item.ViewedCommand.Execute();
    }

    /// <summary>Simulates that the backend sends the same inventory again.</summary>
    public static void Fetch() => Bag.NotifyChanges();

    private static InventoryItem Find(string id) => Bag.FindByItemId("id_item_" + id)!;

    private static Navigator Navigator(ScreenRoot root) => root.Object.Get<NavigatorViewModelProvider>()!.ViewModel;

    private static T Cell<T>(InventoryItem item)
        where T : InventoryItemViewModel, new()
    {
        var cell = new T();
        cell.SetItem(item, item.ItemData!, InventoryItemViewModel.QuantityFormat.XPrefix, 1, 0, 0, ServiceLocator.Resolve<IItemRarityClientRepository>());
        return cell;
    }
}
