using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;

namespace Borvane.Game.Checks;

/// <summary>Checks that a stat has one value for each number of points. A decimal comma would make two values of one.</summary>
public sealed class StatPointsCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        foreach (var config in assets.All<HeroStatsConfig>())
            CheckRows(config, report);

        foreach (var config in assets.All<GadgetProjectileAbilityStatsConfig>())
            CheckRows(config, report);
    }

    private static void CheckRows<TStat, TValue>(StatsConfigBase<TStat, TValue> config, ContentReport report)
    {
        var points = config.MaxPoints - config.MinPoints + 1;
        for (var i = 0; i < config.StatValues.Length; i++)
        {
            var row = config.StatValues[i];
            if (row.Values.Length != points)
                report.Error(config, $"statValues[{i}].Values", $"has {row.Values.Length} values for {row.Stat}, but must have {points}");
        }
    }
}
