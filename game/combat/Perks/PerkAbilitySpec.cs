using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>A perk on one character: it works from the start, and whenever one of its triggers fires.</summary>
public sealed class PerkAbilitySpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float level, bool isActive)
    : AbilitySpec(ability, owner, level, isActive)
{
    private readonly PerkAbilityScriptableObject perksAbility = (PerkAbilityScriptableObject)ability;
    private readonly List<GameplayEffectSpec> onEquipEffectSpecs = [];
    private readonly List<IEffectTriggerContainer> onTriggerEffects = [];

    public IReadOnlyList<GameplayEffectScriptableObject> OnEquipEffects => perksAbility.OnEquipEffects;

    /// <summary>The permanent effects that it has applied.</summary>
    public IReadOnlyList<GameplayEffectSpec> OnEquipEffectSpecs => onEquipEffectSpecs;

    /// <summary>Its own copies of the perk's triggers.</summary>
    public IReadOnlyList<IEffectTriggerContainer> OnTriggerEffects => onTriggerEffects;

    public override bool SupportsClientPrediction => false;

    /// <summary>
    /// Runs once, on the server. Clients only display perks; on a host the client side has a second copy of each, which must not
    /// apply the effects again.
    /// </summary>
    public override void InitializeAbility()
    {
        base.InitializeAbility();
        foreach (var pattern in perksAbility.OnTriggerEffects)
        {
            if (pattern?.Clone() is not { } trigger)
            {
                Owner.Log.Warning($"Unimplemented trigger container type {pattern}");
                continue;
            }

            trigger.RegisterEvent(Owner);
            onTriggerEffects.Add(trigger);
        }

        foreach (var effect in OnEquipEffects)
            onEquipEffectSpecs.Add(Owner.ApplyOwn(effect));
    }

    /// <summary>Stops the triggers. The permanent effects stay.</summary>
    public override void CancelAbility()
    {
        base.CancelAbility();
        foreach (var trigger in onTriggerEffects)
            trigger.UnregisterEvent();
    }
}
