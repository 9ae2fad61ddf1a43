using Borvane.Client.Progression;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;
using Borvane.Game.Core;

namespace Borvane.Client.Season;

/// <summary>Builds the season's screen: a band for the free track, one for the premium track, and the levels across both.</summary>
public static class SeasonPassScreen
{
    private const float Margin = 32;
    private const float SideWidth = 202;

    private static readonly Plate FreeBand = new() { Color = Color.Hex(0x1D2747).WithOpacity(0.75f), LowColor = Color.Hex(0x182040).WithOpacity(0.82f) };
    private static readonly Plate PremiumBand = new() { Color = Color.Hex(0x8A5A12).WithOpacity(0.75f), LowColor = Color.Hex(0x5D3A14).WithOpacity(0.85f) };
    private static readonly Plate FreeSign = Sign(0x54D5CC, 0x1F8F92);
    private static readonly Plate PremiumSign = Sign(0xFFE067, 0xF7A81F);

    /// <param name="popups">The layer for the questions before a purchase.</param>
    public static PanelRoute AddTo(Widget screen, Widget popups, GenericPopupViewModelProvider questions, Route questRoute)
    {
        var place = screen.AddLayer("season");
        place.Object.Add(new SeasonPassPanelViewModelProvider
        {
            QuestRoute = questRoute,
            PremiumPurchasePopupViewModelProvider = SeasonPurchasePopup.AddTo(popups, "premium"),
            CatchUpPurchasePopupViewModelProvider = SeasonPurchasePopup.AddTo(popups, "catch-up"),
            GenericPopupViewModelProvider = questions,
        });
        var page = Page.Open(place, Awning.Season, ScriptTerms.season_pass_title, sign: ItemPictures.Sign("season"));
        Hang(page, FreeBand, 150, 192);
        Hang(page, PremiumBand, 406, 204);
        var levels = page.AddLayer("levels");
        levels.Padding = new(Margin + SideWidth + 18, 0, SeasonPassLevel.Top, 0);
        levels.Object.Add(new SeasonPassGridAdapter { ScrollToOffset = 0.464f });
        AddSide(page, 166, 160, FreeSign).AddLabel(TextStyle.BoxTitle, ScriptTerms.season_pass_free);
        var premium = AddSide(page, 420, 176, PremiumSign).Add(new Column { Gap = 12, Width = Length.Fill, Padding = new(8, 0) });
        premium.AddLabel(TextStyle.BoxTitle, ScriptTerms.season_pass_premium);
        var buy = premium.AddButton(Paint.Leaf, ScriptTerms.season_pass_buy_premium, size: ButtonSize.Small);
        var (xpPlace, xp) = AddXp(page);
        var (quests, partner, partnerIcon) = AddWays(page.Beside);
        var view = page.Object.Add(new SeasonPassPanelView
        {
            CanvasGroup = page.Object.Add(new WidgetGroup()),
            DefaultControl = page.Back,
            CloseButton = page.Back,
            LoadingIndicator = page.Add(new Spinner { Width = 64, Height = 64 }),
            CurrencyProgressPlace = xpPlace,
            CurrencyProgress = xp,
            TimerUi = AddTimer(page),
            QuestButton = quests,
            PremiumPurchaseButton = buy,
            OpenPartnershipUrlButton = partner,
            PartnerShipIcon = partnerIcon,
            CurrencyContainerView = page.Purse.AddPlayerCurrencies(),
            QuestRedDotNotificationView = quests.Object.Add(new QuestRedDotNotificationView { RedDotNotificationView = quests.AddRedDot() }),
        });
        return place.Object.Add(new PanelRoute { View = view, Transition = page.AddMotion(), Blend = 1 });
    }

    private static void Hang(Widget page, Plate plate, float top, float height) =>
        page.Add(new Stack { Width = Length.Fill, Height = height, Anchor = At.Top, Offset = new(0, -top), Skin = plate }, "band");

    private static Stack AddSide(Widget page, float top, float height, Plate plate) =>
        page.Add(new Stack { Width = SideWidth, Height = height, Anchor = At.TopLeft, Offset = new(Margin, -top), Skin = plate }, "side");

    private static (Button Quests, Button Partner, Label PartnerIcon) AddWays(Row into)
    {
        var quests = into.AddBlock(Paint.Slate, ButtonSize.Normal);
        quests.Padding = new(14, 20, 0, 4);
        var face = quests.Add(new Row { Gap = 8 });
        face.Add(new Picture { Shown = ItemPictures.Sign("quests"), Width = 38, Height = 38 });
        face.AddLabel(TextStyle.Caption, ScriptTerms.btn_quests);
        var partner = into.AddIconButton(Icons.OpenInNew);
        return (quests, partner, partner.Object.GetInChildren<Label>()!);
    }

    private static (Widget Place, Label Xp) AddXp(Widget page)
    {
        var place = AddSide(page, 344, 60, Plate.Glass);
        var row = place.Add(new Row { Gap = 8 });
        var star = page.World.Assets.Get<ItemData>("currency_season_xp");
        row.Add(new Picture { Shown = ItemPictures.Find(star), Width = 46, Height = 46 });
        return (place, row.AddLabel(TextStyle.Caption with { Size = 23 }));
    }

    private static TimerUi AddTimer(Widget page)
    {
        var row = AddSide(page, 628, 60, Plate.Glass).Add(new Row { Gap = 8, Padding = new(8, 0) });
        row.AddIcon(Icons.Schedule, 28);
        var words = row.Add(new Column());
        words.AddLabel(TextStyle.Note with { Size = 14 }, ScriptTerms.season_pass_reset_time);
        var time = words.AddLabel(TextStyle.Small with { Size = 19 });
        return time.Object.Add(new TimerUi { TimerText = time, ExcludeSeconds = true });
    }

    private static Plate Sign(uint color, uint low) => new()
    {
        Color = Color.Hex(color), LowColor = Color.Hex(low), Rim = Palette.Ink, RimWidth = 3, Corner = 22, Shadow = 6,
    };
}
