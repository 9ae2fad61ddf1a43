using System.Diagnostics.CodeAnalysis;
using Borvane.Game.Core;

namespace Borvane.Game.Combat;

public interface IPerkRepository
{
    /// <summary>Finds the blueprint that upgrades a perk.</summary>
    bool TryGetUpgradeRecipe(AbilityItemData perkItemData, [NotNullWhen(true)] out BlueprintData? blueprintData);
}

/// <summary>The blueprints that upgrade perks. The first requirement of each is the perk itself.</summary>
public sealed class PerkRepository : ScriptableRepository<AbilityItemData, BlueprintData>, IPerkRepository
{
    public bool TryGetUpgradeRecipe(AbilityItemData perkItemData, [NotNullWhen(true)] out BlueprintData? blueprintData) =>
        TryGetValue(perkItemData, out blueprintData);

    protected override void InitDictionary() => dictionary = items.ToDictionary(upgrade => (AbilityItemData)upgrade.Requirements[0].ItemData);
}
