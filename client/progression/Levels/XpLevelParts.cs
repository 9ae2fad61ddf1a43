using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;
using Borvane.Game.Core;

namespace Borvane.Client.Progression;

/// <summary>Adds the account's level.</summary>
public static class XpLevelParts
{
    /// <summary>Adds a button with the level on a star, and the progress to the next one. It opens the rewards.</summary>
    public static PlayerXpLevelView AddXpLevel(this Widget into, Route playerProgressionRoute)
    {
        var card = into.Add(new Button { Height = 70, Skin = CardSkin.Glass }, "level");
        card.Object.Add(new PlayerXpLevelViewModelProvider { PlayerProgressionRoute = playerProgressionRoute });
        var row = card.Add(new Row { Gap = 8, Padding = new(8, 16, 0, 0) });
        var star = row.Add(new Stack { Width = 60, Height = 60 });
        star.AddStar(64);
        var level = star.AddLabel(TextStyle.Caption);
        var place = row.Add(new Stack { Width = 118 });
        return card.Object.Add(new PlayerXpLevelView
        {
            LevelText = level,
            ProgressBar = place.AddProgressBar(BarSkin.Sky, 24, completed: BarSkin.Honey),
            PlayerProgressionButton = card,
            RedDotNotificationView = card.AddRedDot(),
        });
    }

    /// <summary>Adds the star that stands for the account's level on all screens.</summary>
    internal static Picture AddStar(this Widget into, float size)
    {
        var experience = into.World.Assets.All<PlayerProgressionData>().Single().PathRewardsCurrencyRequirement.CurrencyItemData;
        return into.Add(new Picture { Shown = ItemPictures.Find(experience), Width = size, Height = size });
    }
}
