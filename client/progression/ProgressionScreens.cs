using Borvane.Client.Season;
using Borvane.Client.Ui;

namespace Borvane.Client.Progression;

/// <summary>Builds the screens of quests, levels and the season, which lead to each other.</summary>
public sealed record ProgressionScreens(Route Quests, Route Levels, Route Season)
{
    /// <param name="panels">For full screens.</param>
    /// <param name="popups">For popups over them.</param>
    /// <param name="questions">Asks questions that need no popup of their own.</param>
    public static ProgressionScreens AddTo(Widget panels, Widget popups, GenericPopupViewModelProvider questions)
    {
        var quests = QuestPanelScreen.AddTo(panels);
        var levels = PlayerProgressionScreen.AddTo(panels);
        var season = SeasonPassScreen.AddTo(panels, popups, questions, quests);
        quests.Object.Add(new QuestPanelViewModelProvider
        {
            GenericPopupViewModelProvider = questions,
            QuestBoostPopupViewModelProvider = QuestBoostPopup.AddTo(popups),
            SeasonPassRoute = season,
            PlayerProgressionRoute = levels,
        });
        levels.Object.Add(new PlayerProgressionViewModelProvider { QuestRoute = quests });
        LevelUpPopup.AddTo(popups, levels);
        return new(quests, levels, season);
    }
}
