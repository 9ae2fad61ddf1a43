using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>Calls an aircraft that fights for its summoner. Available after enough kills.</summary>
public sealed class SummonAircraftAbilityScriptableObject : AbstractAbilityScriptableObject
{
    [Stored]
    public Template? NetworkPrefab { get; private set; }

    /// <summary>Seconds.</summary>
    [Stored]
    public float Duration { get; private set; }

    [Stored]
    public int RequiredKillCount { get; private set; }

    [Stored]
    public AttributeScriptableObject KillCountAttribute { get; private set; } = null!;

    /// <summary>Applied to the summoner while the aircraft is out.</summary>
    [Stored]
    public GameplayEffectScriptableObject ZoomOverrideEffect { get; private set; } = null!;

    public override AbilitySpec CreateSpec(AbilitySystemCharacter owner) => new SummonAircraftAbilitySpec(this, owner, owner.Level, false);
}
