using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>The base class of effect triggers.</summary>
public abstract class EffectTriggerContainer : IEffectTriggerContainer
{
    private List<GameplayEffectSpec> appliedEffectSpecs = [];

    public IReadOnlyList<GameplayEffectSpec> AppliedEffectsSpecs => appliedEffectSpecs;

    protected AbilitySystemCharacter? Owner { get; private set; }

    public void RegisterEvent(AbilitySystemCharacter owner)
    {
        Owner = owner;
        appliedEffectSpecs.Clear();
        Listen();
    }

    public void UnregisterEvent()
    {
        appliedEffectSpecs.Clear();
        StopListening();
    }

    public IEffectTriggerContainer Clone()
    {
        var copy = (EffectTriggerContainer)MemberwiseClone();
        copy.Owner = null;
        copy.appliedEffectSpecs = [];
        return copy;
    }

    protected abstract void Listen();

    protected abstract void StopListening();

    protected void Apply(GameplayEffectScriptableObject[] effects)
    {
        foreach (var effect in effects)
            appliedEffectSpecs.Add(Owner!.ApplyOwn(effect));
    }

    protected void RemoveApplied()
    {
        foreach (var spec in appliedEffectSpecs)
            Owner!.RemoveGameplayEffectSpecFromSelf(spec);

        appliedEffectSpecs.Clear();
    }
}
