using Borvane.Game.Core;

namespace Borvane.Game.Combat;

/// <summary>The blueprint that upgrades each perk.</summary>
public interface IPerkRepository : IReadOnlyDictionary<ItemData, BlueprintData>;

/// <inheritdoc cref="IPerkRepository"/>
public sealed class PerkRepository : ScriptableRepository<ItemData, BlueprintData>, IPerkRepository
{
    protected override void InitDictionary() => dictionary = items.ToDictionary(upgrade => upgrade.Requirements[0].ItemData);
}
