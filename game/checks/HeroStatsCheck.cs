using Borvane.Game.Character;
using Borvane.Game.Core;

namespace Borvane.Game.Checks;

/// <summary>
/// Checks that the table has values for every possible roll of a hero's stats, and that no character gets an attribute twice.
/// </summary>
public sealed class HeroStatsCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        var characters = assets.Get<CharacterRepository>("characters");
        var config = characters.HeroStatsConfig;
        var stats = config.StatValues.Select(pair => pair.Stat).ToList();
        var begun = new List<object?>(stats);
        foreach (var value in characters.CharacterAttributes)
        {
            if (config.AttributeValueDependencies.Any(each => each.DependentAttribute == value.Attribute && !begun.Contains(each.Attribute)))
                report.Error(
                    characters,
                    "characterAttributes",
                    $"has '{value.Attribute}' before the attribute from which its first value is calculated: put that one first");

            if (begun.Contains(value.Attribute))
                report.Error(characters, "characterAttributes", $"has '{value.Attribute}', which characters already have");

            begun.Add(value.Attribute);
        }

        var health = assets.Get<CharacterSettings>("character").MaxHealth;
        for (var i = 0; i < config.StatValues.Length; i++)
        {
            var row = config.StatValues[i];
            var least = row.Stat == health ? 1 : 0;
            if (Array.Exists(row.Values, value => !(value >= least && value <= 10_000)))
                report.Error(config, $"statValues[{i}].Values", $"must lie between {least} and 10000");
        }

        foreach (var table in assets.All<StatsDistributionTable>())
            CheckTable(table, config, report);
    }

    private static void CheckTable(StatsDistributionTable table, HeroStatsConfig config, ContentReport report)
    {
        var stats = config.StatValues.ToDictionary(pair => pair.Stat, pair => pair.Values.Length);
        if (!stats.Keys.ToHashSet().SetEquals(table.StatsRangeLookup.Keys))
        {
            report.Error(table, "statsRangeLookup", $"must have a range for each of {string.Join(", ", stats.Keys)}");
            return;
        }

        var least = 0u;
        var most = 0u;
        foreach (var (stat, range) in table.StatsRangeLookup)
        {
            least = least + range.Min;
            most = most + range.Max;
            var highest = config.MinPoints + stats[stat] - 1;
            if (range.Min > range.Max || range.Min < config.MinPoints || range.Max > highest)
                report.Error(table, $"statsRangeLookup.{stat}", $"must lie within the points of '{config}', {config.MinPoints} to {highest}");
        }

        if (least > table.TotalPoints || most < table.TotalPoints)
            report.Error(table, "totalPoints", $"is {table.TotalPoints}, but the ranges allow {least} to {most}");
    }
}
