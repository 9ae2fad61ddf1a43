using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>Applies effects to its owner when something happens.</summary>
public interface IEffectTriggerContainer
{
    /// <summary>The effects that it has applied.</summary>
    IReadOnlyList<GameplayEffectSpec> AppliedEffectsSpecs { get; }

    void RegisterEvent(AbilitySystemCharacter owner);

    /// <summary>Stops listening. Effects that it applied stay.</summary>
    void UnregisterEvent();

    /// <summary>A copy of the settings, for an owner of its own.</summary>
    IEffectTriggerContainer Clone();
}
