using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;

namespace Borvane.Game.Checks;

/// <summary>Checks that every hero gets stats and two finished abilities, and that all its perk slots can be unlocked.</summary>
public sealed class HeroCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        var wip = assets.All<AbstractAbilityScriptableObject>().Where(ability => ability.IsWip).Select(ability => ability.Id).ToHashSet();
        foreach (var hero in assets.All<CharacterItemData>())
        {
            if (hero.StatsDistributionTable is null)
                report.Error(hero, "", "needs a statsDistributionTable");

            if (!AlwaysYields(hero.HeroAbilityDropTable, AbilityType.AbilityHero, wip)
                || !AlwaysYields(hero.SupportAbilityDropTable, AbilityType.AbilitySupport, wip))
                report.Error(hero, "", "needs a heroAbilityDropTable and a supportAbilityDropTable that always yield a finished ability of their kind");
        }

        foreach (var slots in assets.All<PerkSlotsConfig>().Where(slots => slots.PerkData.Any(perk => perk.UnlockLevel > 1)))
            report.Error(slots, "perkData", "has a slot that unlocks above level 1, which heroes never reach");
    }

    private static bool AlwaysYields(RangeDropTable? table, AbilityType kind, HashSet<AbilityId> wip) =>
        table?.RangeDropTableSlots is [var slot]
        && slot.RangeDropTableSlotItems.Sum(item => item.Weight) >= slot.TotalWeightOverride
        && slot.RangeDropTableSlotItems
            .SelectMany(item => item.DropEntries)
            .All(entry => entry.ItemData is AbilityItemData ability && ability.AbilityType == kind && !wip.Contains(ability.AbilityId));
}
