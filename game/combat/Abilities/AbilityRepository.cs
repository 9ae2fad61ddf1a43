using Borvane.Animation;
using Borvane.Game.Abilities;
using Borvane.Game.Core;

namespace Borvane.Game.Combat;

/// <summary>Every ability by its text id.</summary>
public interface IAbilityRepository : IReadOnlyDictionary<string, AbstractAbilityScriptableObject>
{
    GadgetProjectileAbilityStatsConfig GadgetProjectileAbilityStatsConfig { get; }

    /// <summary>Returns the movement ability that a full-body action belongs to.</summary>
    MovementAbilityScriptableObject? GetMovementAbilityData(CharacterFullBodyInMatchAction action);
}

/// <inheritdoc cref="IAbilityRepository"/>
public sealed class AbilityRepository : ScriptableRepository<string, AbstractAbilityScriptableObject>, IAbilityRepository
{
    [Stored]
    public GadgetProjectileAbilityStatsConfig GadgetProjectileAbilityStatsConfig { get; private set; } = null!;

    [Stored]
    private SerializableDictionary<CharacterFullBodyInMatchAction, MovementAbilityScriptableObject> movementAbilityActionData = [];

    public MovementAbilityScriptableObject? GetMovementAbilityData(CharacterFullBodyInMatchAction action) =>
        movementAbilityActionData.TryGetValue(action, out var ability) ? ability : null;

    protected override void InitDictionary() => dictionary = items.ToDictionary(ability => ability.Id.Id);
}
