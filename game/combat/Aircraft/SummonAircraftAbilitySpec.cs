using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>The aircraft call of one character.</summary>
public sealed class SummonAircraftAbilitySpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float level, bool isActive)
    : AbilitySpec(ability, owner, level, isActive)
{
    /// <summary>Seconds for which the aircraft still fights.</summary>
    public IReadOnlyReactiveProperty<float> Timer { get; } = new ReactiveProperty<float>();

    public int RequiredKillCount => ((SummonAircraftAbilityScriptableObject)Ability).RequiredKillCount;

    /// <summary>There is no second call.</summary>
    public bool Casted { get; }

    public override bool SupportsClientPrediction => false;

    public override bool CanActivateAbility() =>
        Ability is SummonAircraftAbilityScriptableObject { NetworkPrefab: not null } && base.CanActivateAbility();
}
