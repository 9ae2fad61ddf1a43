using Borvane.Client.Progression;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;

namespace Borvane.Client.Season;

/// <summary>Adds the button that opens the season and shows the player's progress in it.</summary>
public static class SeasonPassCard
{
    public static SeasonPassNextMilestoneUi AddSeasonPass(this Widget into, float width)
    {
        var card = into.Add(new Button { Width = width, Height = 102, Skin = CardSkin.Glass }, "season");
        card.Add(new Picture { Shown = ItemPictures.Sign("season"), Width = 92, Height = 92, Anchor = At.TopLeft, Offset = new(-14, 20) });
        var name = card.AddLabel(TextStyle.Caption);
        name.Anchor = At.Top;
        name.Offset = new(36, -14);
        name.Padding = new(0, 0);
        name.Width = width - 100;
        name.Align = TextAlign.Center;
        var row = card.Add(new Row { Gap = 12, Width = Length.Fill, Padding = new(18, 18, 0, 0), Anchor = At.Bottom, Offset = new(0, 14) });
        var level = row.AddLabel(TextStyle.Head);
        return card.Object.Add(new SeasonPassNextMilestoneUi
        {
            ViewContainer = card,
            ProgressLabel = name,
            Button = card,
            LevelText = level,
            ProgressBarView = row.AddProgressBar(BarSkin.Teal, completed: BarSkin.Honey),
            RedDotNotificationView = card.AddRedDot(),
        });
    }
}
