using Borvane.Client.Inventory;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Protocol.Crafting;

namespace Borvane.Client.Crafting;

/// <summary>Builds the popup for crafting shells, and its question.</summary>
internal static class ShellCraftingScreen
{
    private const float Width = 1160;
    private const float ChartHeight = 324;

    private static readonly Color Ink = Color.Hex(0xE4EEFF);

    /// <param name="above">The layer for popups over it, with its navigator.</param>
    public static ShellCraftingViewModelProvider AddTo(
        Widget into, Widget above, NavigatorViewModelProvider subNavigator, NavigatorViewModelProvider overlayNavigator)
    {
        var place = into.AddLayer("shells");
        var box = Box.Open(place, Awning.Inventory, Width, canClose: true);

        // The popup shrinks in narrow windows. Its canvas is always a little wider than the paper.
        box.Padding = new(20, 0);
        box.Frame.Width = Length.Fill with { AtMost = Width + 24 };
        box.Content.Skin = DraftSkin.Paper;
        box.Content.Width = Length.Share(0.98f) with { AtMost = Width };
        var row = box.Content.Add(new Row { Gap = 32, Width = Length.Fill });
        var market = row.Add(new Column { Gap = 12, Width = Length.Fill }, "market");
        var (about, tabs) = AddHead(market);
        var price = AddPrice(market);
        var (chart, waiting, missing) = AddChart(market);
        market.AddParagraph(TextStyle.Note with { Color = Ink }, ScriptTerms.ui_crafting_shell_info);

        var side = row.Add(new Column { Gap = 14, Width = Length.Share(0.5f) with { AtLeast = 296, AtMost = 330 } }, "shells to craft");
        var (shell, aboutShells) = AddShell(side);
        var (less, count, more) = AddCount(side);
        var (fragments, cost, aboutFragments) = AddCost(side);
        var unable = side.Add(new Stack { Width = Length.Fill, Height = 24 }).AddLabel(
            TextStyle.Small with { Color = BondingCurveView.PriceIncreaseColor },
            ScriptTerms.ui_crafting_shell_confirmation_insufficient_fragme);
        unable.Width = Length.Fill;
        unable.Align = TextAlign.Center;
        var ok = GenericPopup.AddButton(side, "ok", Paint.Honey);
        (ok.Button.Width, ok.Button.Height) = (Length.Fill, 80);
        ok.Text!.Term = ScriptTerms.btn_craft;
        ok.Text.Size = 38;
        var view = box.Object.Add(new ShellCraftingView
        {
            CanvasGroup = box.Object.Add(new WidgetGroup()),
            OkButton = ok,
            CloseButton = box.Close!.Object.Add(new ButtonUi { Button = box.Close }),
            ShellImage = shell,
            BondingCurveView = market.Object.Add(new BondingCurveView
            {
                AboutBondingCurve = about,
                CurrentPriceFragmentIcon = price.Fragments,
                CurrentPrice = price.Price,
                PriceChangeIcon = price.Arrow,
                PriceChange = price.Change,
                LoadingIcon = price.Loading,
                RefreshIcon = price.Clock,
                RefreshText = price.Timer,
                Chart = chart,
                ChartLoadingIcon = waiting,
                InsufficientDataLabel = missing,
                Tab = tabs,
                IncreaseShells = more,
                DecreaseShells = less,
                CraftQuantityLabel = count,
                ShellButton = aboutShells,
                FragmentIcon = fragments,
                FragmentButton = aboutFragments,
                AvailableOverTotalCostLabel = cost,
                UnableToCraftLabel = unable,
            }),
            RestoreToDefaultSelectable = true,
            AutoRecoverSelection = true,
        });
        return place.Object.Add(new ShellCraftingViewModelProvider
        {
            PopUpRoute = box.AddRoute(place, view),
            SubNavigator = subNavigator,
            OverlayNavigator = overlayNavigator,
            GenericPopupViewModelProvider = GenericPopup.AddTo(above, Awning.Inventory),
        });
    }

    /// <summary>Adds the question before shells are crafted.</summary>
    public static (Widget Place, IConfirmationView View) AddQuestion(Widget into)
    {
        var place = into.Add(new Column { Gap = 10, Width = Length.Fill }, "shells");
        var cell = place.AddItemView(120);
        cell.SetButtonEnabled(false);
        var description = AddMiddle(place, TextStyle.Head, ScriptTerms.ui_crafting_shell_confirmation_description);
        var timer = AddMiddle(place, TextStyle.Text with { Color = Ink }, ScriptTerms.ui_crafting_shell_confirmation_timer);

        // A fixed height, so that no button moves away just before it is pressed.
        var news = place.Add(new Row { Gap = 14, Height = 28 }, "news");
        return (place, place.Object.Add(new ShellCraftingConfirmationView
        {
            InventoryItemView = cell,
            Description = description,
            Timer = timer,
            PriceChangeText = news.AddLabel(TextStyle.Small),
            InsufficientFragmentsText = news.AddLabel(
                TextStyle.Small with { Color = BondingCurveView.PriceIncreaseColor }, ScriptTerms.ui_crafting_shell_confirmation_insufficient_fragme),
        }));
    }

    private static Label AddMiddle(Widget into, TextStyle style, string term)
    {
        var label = into.AddLabel(style, term);
        label.Width = Length.Fill;
        label.Align = TextAlign.Center;
        return label;
    }

    private static (Button About, Dictionary<BondingCurveIntervalType, Toggle> Tabs) AddHead(Widget into)
    {
        var head = into.Add(new Row { Gap = 8, Width = Length.Fill, Height = 46 });
        head.AddLabel(TextStyle.Head, ScriptTerms.ui_crafting_bonding_curve_header);
        var about = head.AddIconButton(Icons.Info, size: ButtonSize.Small);
        head.Add(new Stack { Width = Length.Fill });
        var group = head.Object.Add(new ToggleGroup());
        return (about, new()
        {
            [BondingCurveIntervalType.Day1] = head.AddSmallTab(ScriptTerms.ui_bonding_curve_tab_1d, group: group),
            [BondingCurveIntervalType.Days7] = head.AddSmallTab(ScriptTerms.ui_bonding_curve_tab_7d, group: group),
            [BondingCurveIntervalType.Days30] = head.AddSmallTab(ScriptTerms.ui_bonding_curve_tab_30d, group: group),
        });
    }

    private static (Picture Fragments, Label Price, Label Arrow, Label Change, Widget Loading, Widget Clock, Label Timer) AddPrice(Widget into)
    {
        var row = into.Add(new Row { Gap = 8, Width = Length.Fill, Height = 68 }, "price");
        var fragments = row.Add(new Picture { Width = 64, Height = 82 });
        var price = row.AddLabel(TextStyle.Huge with { Size = 54 });
        var arrow = row.AddIcon(Icons.ArrowDropUp, 34);
        var change = row.AddLabel(TextStyle.Caption);
        row.Add(new Stack { Width = Length.Fill });
        var loading = row.Add(new Spinner { Width = 20, Height = 20 });
        var clock = row.AddIcon(Icons.Schedule, 20, Ink);
        var timer = row.AddLabel(TextStyle.Note with { Size = 16, Color = Ink }, ScriptTerms.ui_crafting_shell_price_refresh);
        return (fragments, price, arrow, change, loading, clock, timer);
    }

    private static (Chart Chart, Spinner Waiting, Label Missing) AddChart(Widget into)
    {
        var well = into.Add(new Stack { Width = Length.Fill, Height = ChartHeight, Skin = DraftSkin.Field }, "chart");
        var chart = well.Add(new Chart
        {
            Width = Length.Fill, Height = Length.Fill, Padding = 16, LineColor = Palette.Honey, EdgeColor = Palette.Ink, LetterColor = Ink,
        });
        var missing = well.AddParagraph(TextStyle.Row with { Color = Ink }, ScriptTerms.bonding_curve_insufficient_data);
        missing.Align = TextAlign.Center;
        missing.Padding = 40;
        return (chart, well.Add(new Spinner { Width = 60, Height = 60 }), missing);
    }

    private static (Picture Shell, Button About) AddShell(Widget into)
    {
        var place = into.Add(new Stack { Width = Length.Fill, Height = 196 });
        var shell = place.Add(new Picture { Width = 252, Height = 252 });
        var about = place.AddIconButton(Icons.Info, size: ButtonSize.Small);
        about.Anchor = At.TopRight;
        return (shell, about);
    }

    private static (Button Less, Label Count, Button More) AddCount(Widget into)
    {
        var row = into.Add(new Row { Gap = 20, Height = 76 }, "count");
        var less = row.AddIconButton(Icons.Remove, size: ButtonSize.Large);
        var count = row.AddLabel(TextStyle.Huge);
        count.Width = 124;
        count.Align = TextAlign.Center;
        return (less, count, row.AddIconButton(Icons.Add, size: ButtonSize.Large));
    }

    private static (Picture Fragments, Label Cost, Button About) AddCost(Widget into)
    {
        var well = into.Add(new Row { Gap = 14, Width = Length.Fill, Height = 88, Padding = new(16, 0), Skin = DraftSkin.Field }, "cost");
        var fragments = well.Add(new Picture { Width = 62, Height = 62 });
        var words = well.Add(new Column { Gap = 2, Width = Length.Fill });
        var name = words.AddLabel(TextStyle.Note, ScriptTerms.ui_crafting_fragment_cost_label);
        var cost = words.AddLabel(TextStyle.Head);
        name.Width = Length.Fill;
        cost.Width = Length.Fill;
        cost.Fit = TextFit.Shrink;
        return (fragments, cost, well.AddIconButton(Icons.Info, size: ButtonSize.Small));
    }
}
