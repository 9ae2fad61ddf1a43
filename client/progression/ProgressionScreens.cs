using Borvane.Client.Ui;

namespace Borvane.Client.Progression;

/// <summary>Builds the screens of quests and levels, which lead to each other.</summary>
public sealed record ProgressionScreens(Route Quests, Route Levels)
{
    /// <param name="panels">For full screens.</param>
    /// <param name="popups">For what lies over them.</param>
    /// <param name="questions">Asks whatever needs no box of its own.</param>
    public static ProgressionScreens AddTo(Widget panels, Widget popups, GenericPopupViewModelProvider questions)
    {
        var quests = QuestPanelScreen.AddTo(panels);
        var levels = PlayerProgressionScreen.AddTo(panels);
        quests.Object.Add(new QuestPanelViewModelProvider
        {
            GenericPopupViewModelProvider = questions,
            QuestBoostPopupViewModelProvider = QuestBoostPopup.AddTo(popups),
            PlayerProgressionRoute = levels,
        });
        levels.Object.Add(new PlayerProgressionViewModelProvider { QuestRoute = quests });
        LevelUpPopup.AddTo(popups, levels);
        return new(quests, levels);
    }
}
