using Borvane.Client.Crafting;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;
using Borvane.Game.Core;

namespace Borvane.Client.Inventory;

/// <summary>Builds the inventory and the popups that open over it.</summary>
public static class InventoryScreen
{
    private static readonly (InventoryTab Tab, string Item, string Term)[] Tabs =
    [
        (InventoryTab.Gadgets, "grenade_default", ScriptTerms.ui_inventory_tab_gadgets),
        (InventoryTab.Crafting, "blueprint_grenade_name1_rare", ScriptTerms.ui_inventory_tab_crafting),
        (InventoryTab.Parts, "coolant_rare", ScriptTerms.ui_inventory_tab_parts),
        (InventoryTab.Crates, "supply_crate_epic", ScriptTerms.ui_inventory_tab_crates),
        (InventoryTab.Perks, "perk_ace_thick_skin_03", ScriptTerms.ui_inventory_tab_perks),
    ];

    /// <param name="screen">For the inventory itself.</param>
    /// <param name="popups">The layer above all full screens.</param>
    public static InventoryViewModelProvider AddTo(Widget screen, Widget popups, GenericPopupViewModelProvider questions)
    {
        var place = screen.AddLayer("inventory");
        var page = Page.Open(place, Awning.Inventory, ScriptTerms.ui_lobby_inventory, sign: ItemPictures.Sign("inventory"));
        var about = page.Beside.AddIconButton(Icons.Info, size: ButtonSize.Small);
        var links = page.Beside.Add(new Row { Gap = 10 }, "links");
        links.Object.IsActive = OpenUrl.HasPlatform;
        var market = links.AddIconButton(Icons.Storefront, size: ButtonSize.Small);
        var shop = links.AddIconButton(Icons.Storefront, size: ButtonSize.Small);
        var web = links.AddIconButton(Icons.OpenInNew, size: ButtonSize.Small);
        var purse = page.Purse.AddPlayerCurrencies();
        var row = page.Body.Add(new Row { Gap = 24, Width = Length.Fill, Height = Length.Fill });
        var left = row.Add(new Column { Gap = 14, Width = Length.Share(7), Height = Length.Fill });
        var head = left.Add(new Row { Gap = 6, Width = Length.Fill, Height = 54 });
        var group = head.Object.Add(new ToggleGroup());
        var tabs = Tabs.ToDictionary(tab => tab.Tab, tab => head.AddTabUi(ItemPictures.Find(place.World.Assets.Get<ItemData>(tab.Item))!, tab.Term, group));
        head.Add(new Stack { Width = Length.Fill });
        var (sort, order, direction) = AddSorting(head);
        var items = left.Add(new Stack { Width = Length.Fill, Height = Length.Fill }, "items");
        var grid = items.Object.Add(new InventoryGridAdapter());
        var empty = items.AddParagraph(TextStyle.Row);
        empty.Align = TextAlign.Center;
        empty.Padding = 60;
        var view = page.Object.Add(new InventoryView
        {
            CanvasGroup = page.Object.Add(new WidgetGroup()),
            DefaultControl = page.Back,
            CloseButton = page.Back,
            TabsToggleGroup = group,
            Tab = tabs,
            Items = grid,
            ItemDetailsView = row.AddItemDetails(),
            OpenInventoryUrlButton = web,
            AboutButton = about,
            LoadingIndicator = items.Add(new Spinner { Width = 60, Height = 60 }),
            InventoryEmptyMessageText = empty,
            GoToMarqvaleCollectionButton = market,
            GoToMarqvaleCollectionPlatformToggleable = place.Object.Add(new PlatformToggleableObject { ToggleSceneObjectActive = false }),
            GoToShopButton = shop,
            GoToShopPlatformToggleable = place.Object.Add(new PlatformToggleableObject { ToggleSceneObjectActive = false }),
            SortingButton = sort,
            SortButtonText = order,
            SortingOrder = direction,
            CurrencyContainerView = purse,
        });

        // The crafting popups are added first, so that the information about items appears above them.
        var (blueprints, perks, shells) = CraftingScreen.AddTo(popups);
        ItemInfoPopup.AddTo(popups);
        RewardsInfoPopup.AddTo(popups);
        return place.Object.Add(new InventoryViewModelProvider
        {
            InventoryRoute = place.Object.Add(new PanelRoute { View = view, Transition = page.AddMotion(), Blend = 1 }),
            GenericPopupViewModelProvider = questions,
            FtuePopupViewModelProvider = AddHints(popups),
            EquipGadgetPopupViewModelProvider = EquipGadgetPopup.AddTo(popups),
            ShellCraftingViewModel = shells.RxViewModel,
            BlueprintCraftingViewModel = blueprints.RxViewModel,
            PerksCraftingViewModel = perks.RxViewModel,
            NexaportInventoryUrl = place.Object.AddChild("web inventory").Add(new OpenUrl { DefaultUrlSettings = UrlSettings.Nexaport("/inventory") }),
            NexaportShopUrl = place.Object.AddChild("web shop").Add(new OpenUrl { DefaultUrlSettings = UrlSettings.Nexaport("/shop") }),
        });
    }

    private static FtuePopupViewModelProvider AddHints(Widget popups) => FtuePopupView.AddTo(
        popups,
        new(
            MetaState.Crafting,
            ScriptTerms.ui_popup_ftue_general_crafting_title,
            ScriptTerms.ui_popup_ftue_general_crafting_body,
            ItemPictures.Find(popups.World.Assets.Get<ItemData>("grenade_name1_rare"))),
        new(
            MetaState.PerksUpgrading,
            ScriptTerms.ui_popup_ftue_perk_upgrade_title,
            ScriptTerms.ui_popup_ftue_perk_upgrade_body,
            ItemPictures.Find(popups.World.Assets.Get<ItemData>("perk_ace_thick_skin_03"))));

    private static (Button Button, Label Order, Label Direction) AddSorting(Row into)
    {
        var button = into.AddBlock(Paint.Slate, ButtonSize.Small);
        button.Padding = button.Padding with { Left = 10, Right = 6 };
        var row = button.Add(new Row { Gap = 4 });
        return (button, row.AddLabel(TextStyle.Small), row.AddIcon(Icons.ArrowDropDown, 26));
    }
}
