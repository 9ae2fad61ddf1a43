using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;

namespace Borvane.Client.Progression;

/// <summary>Builds the screen that shows the account's levels as stairs.</summary>
internal static class PlayerProgressionScreen
{
    /// <summary>The caller has to add the view model's provider to the route's object.</summary>
    public static PanelRoute AddTo(Widget screen)
    {
        var place = screen.AddLayer("levels");
        var page = Page.Open(place, Awning.Level, ScriptTerms.player_progression_title);
        page.Body.Width = Length.Fill;
        var stairs = page.AddLayer("stairs");
        stairs.Object.Add(new PlayerProgressionGridAdapter { ScrollToOffset = 0.45f });

        // Behind everything else on the screen.
        stairs.Object.MoveAmongSiblings(0);
        var quests = page.Purse.AddBlock(Paint.Slate, ButtonSize.Normal);
        var face = quests.Add(new Row { Gap = 8 });
        face.Add(new Picture { Shown = ItemPictures.Sign("quests"), Width = 38, Height = 38 });
        face.AddLabel(TextStyle.Caption, ScriptTerms.btn_quests);
        var view = page.Object.Add(new PlayerProgressionView
        {
            CanvasGroup = page.Object.Add(new WidgetGroup()),
            DefaultControl = page.Back,
            CloseButton = page.Back,
            LoadingIndicator = page.Add(new Spinner { Width = 64, Height = 64 }),
            TotalXp = AddTotal(page.Body),
            QuestButton = quests,
            QuestRedDotNotificationView = quests.Object.Add(new QuestRedDotNotificationView { RedDotNotificationView = quests.AddRedDot() }),
        });
        return place.Object.Add(new PanelRoute { View = view, Transition = page.AddMotion(), Blend = 1 });
    }

    private static Label AddTotal(Widget body)
    {
        var plate = body.Add(new Stack { Width = 470, Padding = new(128, 20, 14, 14), Skin = Plate.Glass, Anchor = At.TopLeft, Offset = new(44, 0) }, "total");
        var star = body.AddStar(176);
        star.Anchor = At.TopLeft;
        star.Offset = new(-12, 22);
        var words = plate.Add(new Column { Gap = 4, Width = Length.Fill });
        var line = words.Add(new Row { Gap = 14, Anchor = At.Left });
        var total = line.AddLabel(TextStyle.Title with { Size = 46 });
        line.AddLabel(TextStyle.Text with { Size = 19, Color = Palette.Soft }, ScriptTerms.player_progression_current_xp);
        words.AddParagraph(TextStyle.Text, ScriptTerms.player_progression_subtitle);
        return total;
    }
}
