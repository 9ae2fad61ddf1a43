using System.Diagnostics.CodeAnalysis;
using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Protocol.Assets;

namespace Borvane.Game.Core;

/// <summary>A hero to own: its looks, its class and how its stats and abilities are rolled.</summary>
public sealed class CharacterItemData : ItemData
{
    [Stored]
    public CharacterId CharacterId { get; private set; } = null!;

    [Stored]
    public PerkSlotsConfig PerkSlotsConfig { get; private set; } = null!;

    [Stored]
    public HeroClass HeroClass { get; private set; }

    [Stored]
    public StatsDistributionTable? StatsDistributionTable { get; private set; }

    [Stored]
    public RangeDropTable? HeroAbilityDropTable { get; private set; }

    [Stored]
    public RangeDropTable? SupportAbilityDropTable { get; private set; }

    /// <summary>
    /// Random numbers seeded by the hero's id: client and server always roll the same, and no player can influence the result.
    /// </summary>
    private RandomSource Dice => new((int)ItemId.IntegerId);

    /// <summary>Rolls the hero's stats, in points, into the array; one of another length is replaced.</summary>
    public bool TryGetCharacterAttributeValues([NotNullWhen(true)] ref AttributeValue[]? values)
    {
        if (StatsDistributionTable is null)
        {
            World.Current.Log.Error("Unable to randomize core stats without stats distribution table");
            return false;
        }

        var ranges = StatsDistributionTable.StatsRangeLookup;
        if (values?.Length != ranges.Count)
            values = new AttributeValue[ranges.Count];

        var dice = Dice;
        var points = 0u;
        var open = new List<int>(ranges.Count);
        var index = 0;
        foreach (var (attribute, range) in ranges)
        {
            if (range.Min < range.Max)
                open.Add(index);

            values[index++] = new AttributeValue { Attribute = attribute, BaseValue = range.Min };
            points += range.Min;
        }

        for (; points < StatsDistributionTable.TotalPoints && open.Count > 0; points++)
        {
            var picked = dice.Range(0, open.Count);
            ref var value = ref values[open[picked]];
            value.BaseValue++;
            if (value.BaseValue >= ranges[value.Attribute!].Max)
                open.RemoveAt(picked);
        }

        return true;
    }

    /// <summary>
    /// Returns the text id of the ability that the hero rolls from the table, or an empty text if it yields none.
    /// </summary>
    public string GenerateRandomAbility(RangeDropTable? abilityDropTable)
    {
        if (abilityDropTable is null)
            return "";

        var dice = Dice;
        foreach (var slot in abilityDropTable.RangeDropTableSlots)
        {
            if (slot.GetRandomSlotItem(dice)?.GetRandomItemData(dice) is AbilityItemData ability)
                return ability.AbilityId.Id;
        }

        return "";
    }
}
