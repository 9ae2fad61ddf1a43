using Borvane.Client.Season;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;

namespace Borvane.Client.Progression;

/// <summary>
/// Builds the quest board. Beside it are the time until there are new quests, the season's level, and the account's level.
/// </summary>
internal static class QuestPanelScreen
{
    /// <summary>The caller has to add the view model's provider to the route's object.</summary>
    public static PanelRoute AddTo(Widget screen)
    {
        var place = screen.AddLayer("quests");
        var page = Page.Open(place, Awning.Quests, ScriptTerms.quests_title, sign: ItemPictures.Sign("quests"));
        var row = page.Body.Add(new Row { Gap = 18, Width = Length.Fill, Height = Length.Fill });
        var frame = row.Add(new Stack { Width = Length.Share(2.8f), Height = Length.Fill, Padding = 11, Skin = Plate.Wood }, "board");
        var board = frame.Add(new Stack { Width = Length.Fill, Height = Length.Fill, Skin = Plate.Cork });
        board.Object.Add(new QuestGridAdapter());
        var side = row.Add(new Column { Gap = 20, Width = Length.Fill, Height = Length.Fill }, "side");
        var (timer, refresh, price) = AddClock(side);
        var season = AddPath(side, ScriptTerms.season_pass_title, into => into.Add(new Picture { Shown = ItemPictures.Sign("season") }), BarSkin.Teal);
        var level = AddPath(side, ScriptTerms.player_progression_title, into => into.AddStar(0), BarSkin.Sky);
        var view = page.Object.Add(new QuestPanelView
        {
            CanvasGroup = page.Object.Add(new WidgetGroup()),
            DefaultControl = page.Back,
            CloseButton = page.Back,
            CurrencyContainerView = page.Purse.AddPlayerCurrencies(),
            RefreshButton = refresh,
            RefreshRequirementUi = price,
            LoadingIndicator = board.Add(new Spinner { Width = 64, Height = 64 }),
            TimerUi = timer,
            SeasonPassBtn = season.Button.Object.Add(new SeasonPassNextMilestoneUi
            {
                ViewContainer = season.Button,
                ProgressLabel = season.Name,
                Button = season.Button,
                ProgressBarView = season.Bar,
                LevelText = season.Level,
                RedDotNotificationView = season.Dot,
            }),
            PlayerProgressionBtn = level.Button.Object.Add(new PlayerProgressionNextMilestoneUi
            {
                Button = level.Button, ProgressBarView = level.Bar, LevelText = level.Level, RedDotNotificationView = level.Dot,
            }),
        });
        return place.Object.Add(new PanelRoute { View = view, Transition = page.AddMotion(), Blend = 1 });
    }

    /// <summary>Adds the time until there are new quests, and a button that buys them at once.</summary>
    private static (TimerUi Timer, Button Refresh, CurrencyQuantityUi Price) AddClock(Column side)
    {
        var plate = side.Add(new Column { Gap = 12, Width = Length.Fill, Padding = new(18, 16), Skin = Plate.Glass }, "clock");
        var row = plate.Add(new Row { Gap = 14, Width = Length.Fill });
        row.AddIcon(Icons.Schedule, 46);
        var words = row.Add(new Column { Gap = 2, Width = Length.Fill });
        words.AddLabel(TextStyle.Note, ScriptTerms.quests_reset_time).Anchor = At.Left;
        var time = words.AddLabel(TextStyle.Caption);
        time.Anchor = At.Left;
        var refresh = plate.AddBlock(Paint.Slate, ButtonSize.Small);
        refresh.Width = Length.Fill;
        var face = refresh.Add(new Row { Gap = 6 });
        face.AddLabel(TextStyle.Small, ScriptTerms.quests_refresh_quests);
        return (time.Object.Add(new TimerUi { TimerText = time }), refresh, face.Add(new Row { Gap = 2 }).AddCurrencyQuantity(32, TextStyle.Small));
    }

    private static (Button Button, Label Name, ProgressBarView Bar, Label Level, RedDotNotificationView Dot) AddPath(
        Column side, string term, Func<Widget, Picture> addPicture, BarSkin color)
    {
        var card = side.Add(new Button { Width = Length.Fill, Height = Length.Fill with { AtMost = 200 }, Skin = CardSkin.Glass });
        var column = card.Add(new Column { Gap = 6, Width = Length.Fill, Height = Length.Fill, Padding = new(20, 14) });
        var picture = addPicture(column);
        picture.Width = picture.Height = Length.Fill;
        var name = column.AddLabel(TextStyle.Caption, term);
        var row = column.Add(new Row { Gap = 12, Width = Length.Fill });
        var level = row.AddLabel(TextStyle.Head);
        var bar = row.AddProgressBar(color, completed: BarSkin.Honey);
        return (card, name, bar, level, card.AddRedDot());
    }
}
