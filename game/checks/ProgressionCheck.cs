using Borvane.Game.Core;

namespace Borvane.Game.Checks;

/// <summary>Checks that levels rise, that every reward can be reached, and that there is always a season.</summary>
public sealed class ProgressionCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        foreach (var table in assets.All<CurrencyRequirementData>())
        {
            var levels = table.CurrencyRequirements;
            if (levels is not [0, ..] || levels.Zip(levels.Skip(1)).Any(pair => pair.First >= pair.Second))
                report.Error(table, "CurrencyRequirements", "must begin with 0 and rise");
        }

        foreach (var account in assets.All<PlayerProgressionData>())
        {
            if (account.PathRewards.PathRewardList.Count > account.PathRewardsCurrencyRequirement.CurrencyRequirements.Count)
                report.Error(account, "pathRewards", "has more rewards than there are levels");
        }

        SeasonPass? before = null;
        foreach (var season in assets.All<SeasonPass>().OrderBy(season => season.StartEpochTime))
        {
            var free = season.FreePathRewards.PathRewardList.Count;
            var premium = season.PremiumPathRewards.PathRewardList.Count;
            if (free != premium || free > season.CurrencyRequirementData.CurrencyRequirements.Count)
                report.Error(season, "", "needs two paths of the same length, and a level for each reward");

            if (season.StartEpochTime >= season.EndEpochTime || (before is not null && before.EndEpochTime != season.StartEpochTime))
                report.Error(season, "StartEpochTime", "must be the end of the previous season, and before its own end");

            before = season;
        }
    }
}
