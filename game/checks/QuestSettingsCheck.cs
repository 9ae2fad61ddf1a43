using Borvane.Game.Core;

namespace Borvane.Game.Checks;

/// <summary>
/// Checks that every player gets daily quests, more with more heroes, and that there are enough to choose from.
/// </summary>
public sealed class QuestSettingsCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        var quests = assets.All<AbstractQuestScriptableObject>();
        foreach (var settings in assets.All<QuestsConfig>())
        {
            var rows = settings.HeroCountHeroCountConfigs;
            var rises = rows.Zip(rows.Skip(1)).All(pair => pair.First.HeroCount < pair.Second.HeroCount && pair.First.QuestNum < pair.Second.QuestNum);
            if (rows is not [{ HeroCount: 0 }, ..] || !rises)
                report.Error(settings, "heroCountConfigs", "must begin at 0 heroes and rise in heroCount and questNum");
            else if (rows[^1].QuestNum > quests.Count)
                report.Error(settings, "heroCountConfigs", $"ends with {rows[^1].QuestNum} quests, but there are {quests.Count}");
        }

        if (!quests.Any(quest => quest.SeasonCurrencyQty > 0))
            report.Error(quests[0], "", "and all other quests grant no seasonCurrencyQty, so no season level can be reached");
    }
}
