using Borvane.Game.Combat;
using Borvane.Game.Core;

namespace Borvane.Client.Match.Texts;

/// <summary>The icons and texts of all abilities, by text id.</summary>
public interface IAbilityUiRepository : IReadOnlyDictionary<string, AbilityUiData>
{
    /// <summary>The term that names a stat of a thrown gadget; empty if there is none.</summary>
    string GetStatLocalizationKey(GadgetProjectileAbilityStatsConfig.Stat stat);

    /// <summary>The icon and texts of an empty slot.</summary>
    AbilityUiData? GetEmptyAbilityUiData(AbilityType abilityType);
}

/// <inheritdoc cref="IAbilityUiRepository"/>
public sealed class AbilityUiRepository : ScriptableRepository<string, AbilityUiData>, IAbilityUiRepository
{
    [Stored]
    private StatLocalizationKeyPair[] gadgetProjectileAbilityStatLocalizationKeys = [];

    [Stored]
    private SerializableDictionary<AbilityType, AbilityUiData> emptyAbilityUiData = [];

    public string GetStatLocalizationKey(GadgetProjectileAbilityStatsConfig.Stat stat) =>
        Array.Find(gadgetProjectileAbilityStatLocalizationKeys, pair => pair.Stat == stat).LocalizationKey ?? "";

    public AbilityUiData? GetEmptyAbilityUiData(AbilityType abilityType) => emptyAbilityUiData.TryGetValue(abilityType, out var shown) ? shown : null;

    protected override void InitDictionary() => dictionary = items.ToDictionary(ability => ability.Id.Id);
}

public struct StatLocalizationKeyPair
{
    [Stored]
    private GadgetProjectileAbilityStatsConfig.Stat stat;

    [Stored]
    private string? localizationKey;

    public readonly GadgetProjectileAbilityStatsConfig.Stat Stat => stat;

    public readonly string? LocalizationKey => localizationKey;
}
