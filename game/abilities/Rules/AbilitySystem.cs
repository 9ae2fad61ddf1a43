namespace Borvane.Game.Abilities;

/// <summary>
/// The effects and tags of one character. It stores timed effects in the order of their priority, sums their modifiers
/// each tick and keeps the set of tags that they grant. The server's state and the owner's prediction both use it.
/// </summary>
public sealed class AbilitySystem(
    BaseAttributeComponent attributeComponent,
    float characterLevel,
    AbilitySystemCharacter abilitySystemCharacter,
    IList<GameplayEffectContainer> appliedGameplayEffects,
    ISet<GameplayTag> grantedGameplayTags)
{
    private readonly TagKeeper tags = new(appliedGameplayEffects, grantedGameplayTags);

    /// <summary>The stored effects, lowest priority first.</summary>
    public IList<GameplayEffectContainer> AppliedGameplayEffects { get; } = appliedGameplayEffects;

    public ISet<GameplayTag> GrantedGameplayTags { get; } = grantedGameplayTags;

    public BaseAttributeComponent AttributeComponent { get; } = attributeComponent;

    /// <summary>The default level of outgoing specs.</summary>
    public float Level { get; } = characterLevel;

    /// <summary>
    /// Applies a spec. <paramref name="replayTick"/> is the tick of a replay; -1 uses the character's own tick.
    /// </summary>
    public void ApplyGameplayEffectSpecToSelf(GameplayEffectSpec geSpec, int replayTick)
    {
        if (CheckTagRequirementsMet(geSpec.GameplayEffect.GameplayEffectTags.ApplicationTagRequirements))
            ReplayApplyGameplayEffectSpecToSelf(geSpec, replayTick);
        else
            geSpec.IsActive = false;
    }

    /// <summary>Applies a spec without checking its application tags, which were checked before.</summary>
    public void ReplayApplyGameplayEffectSpecToSelf(GameplayEffectSpec geSpec, int replayTick)
    {
        tags.Begin();
        geSpec.IsActive = true;
        switch (geSpec.GameplayEffect.GameplayEffect.DurationPolicy)
        {
            case DurationPolicy.Instant:
                ApplyInstant(geSpec);
                break;
            case DurationPolicy.Infinite or DurationPolicy.HasDuration:
                Stack(geSpec, replayTick >= 0 ? (uint)replayTick : abilitySystemCharacter.LastReplicateTick);
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(geSpec), $"Effect '{geSpec.GameplayEffect.AssetName}' has an unknown duration policy.");
        }

        tags.End();
    }

    public void RemoveGameplayEffectSpecFromSelf(GameplayEffectSpec geSpec)
    {
        tags.Begin();
        for (var i = AppliedGameplayEffects.Count - 1; i >= 0; i--)
        {
            if (ReferenceEquals(AppliedGameplayEffects[i].spec, geSpec))
                AppliedGameplayEffects.RemoveAt(i);
        }

        tags.End();
    }

    /// <summary>Returns the stored spec with the same effect and id, if any.</summary>
    public GameplayEffectSpec? FindSpec(GameplayEffectSpec geSpec)
    {
        for (var i = 0; i < AppliedGameplayEffects.Count; i++)
        {
            var stored = AppliedGameplayEffects[i].spec;
            if (ReferenceEquals(stored.GameplayEffect, geSpec.GameplayEffect) && stored.Id == geSpec.Id)
                return stored;
        }

        return null;
    }

    /// <summary>
    /// Runs one tick: sums modifiers, runs timers, executes periods and removes expired effects. A replay doesn't notify
    /// listeners.
    /// </summary>
    public void SystemUpdate(double deltaTime, bool replay)
    {
        tags.Begin();
        SumModifiers();
        RunTimers((float)deltaTime);
        RemoveExpired();
        tags.End();
        if (!replay)
            tags.Tell();
    }

    public bool CheckTagRequirementsMet(GameplayTagRequirements tagRequirements) => tags.Meet(tagRequirements);

    public GameplayEffectSpec MakeOutgoingSpec(GameplayEffectScriptableObject abilityCost, float? level = null) =>
        GameplayEffectSpec.CreateNew(abilityCost, abilitySystemCharacter, abilitySystemCharacter, level ?? Level);

    /// <summary>Adds a listener for changes of the granted tags. Lower priorities are called first.</summary>
    public void RegisterEvent(Action<ISet<GameplayTag>> action, int priority) => tags.Listen(action, priority);

    public void UnregisterEvent(Action<ISet<GameplayTag>> action) => tags.Forget(action);

    public void ForceRefreshTagEvents() => tags.TellAgain();

    internal void AddGrantedTag(GameplayTag grantedTag) => GrantedGameplayTags.Add(grantedTag);

    internal void RemoveGrantedTag(GameplayTag grantedTag) => GrantedGameplayTags.Remove(grantedTag);

    private void ApplyInstant(GameplayEffectSpec geSpec)
    {
        var definition = geSpec.GameplayEffect.GameplayEffect;
        foreach (var modifier in definition.Modifiers)
        {
            if (modifier.Attribute is not { } attribute || !AttributeComponent.GetAttributeValue(attribute, out var value))
                continue;

            var amount = modifier.AmountFor(geSpec);
            AttributeComponent.SetAttributeBaseValue(attribute, modifier.ModifierOperator switch
            {
                AttributeModifierType.Add => value.BaseValue + amount,
                AttributeModifierType.Multiply => value.BaseValue * amount,
                AttributeModifierType.Override => amount,
                _ => value.BaseValue,
            });
        }

        if (definition.CustomModifier.CalculateModifier is not { } calculator)
            return;

        var magnitude = definition.CustomModifier.Multiplier * (definition.CustomModifier.CalculateMagnitude(geSpec) ?? 0);
        foreach (var computed in calculator.CalculateModifiers(magnitude, geSpec))
        {
            if (AttributeComponent.GetAttributeValue(computed.Attribute, out var value))
                AttributeComponent.SetAttributeBaseValue(computed.Attribute, computed.Attribute.ApplyModifier(value, computed.Modifier));
        }
    }

    private void Stack(GameplayEffectSpec geSpec, uint tick)
    {
        var found = IndexOfEffect(geSpec.GameplayEffect);
        if (found < 0)
        {
            Store(geSpec);
            geSpec.Id = new(tick, 0);
            return;
        }

        var replaces = geSpec.GameplayEffect.StackingPolicy switch
        {
            EffectStackingPolicy.SelectHighestLevel => geSpec.Level > AppliedGameplayEffects[found].spec.Level,
            EffectStackingPolicy.OverrideWithLatest => true,
            _ => false,
        };
        if (replaces)
            AppliedGameplayEffects.RemoveAt(found);

        Store(geSpec);
        geSpec.Id = new(tick, geSpec.Id.Index + 1);
    }

    private int IndexOfEffect(GameplayEffectScriptableObject effect)
    {
        for (var i = 0; i < AppliedGameplayEffects.Count; i++)
        {
            if (ReferenceEquals(AppliedGameplayEffects[i].spec.GameplayEffect, effect))
                return i;
        }

        return -1;
    }

    /// <summary>Inserts an effect into the list, which is sorted by ascending priority, before those of equal priority.</summary>
    private void Store(GameplayEffectSpec geSpec)
    {
        // Starts again after the old effect was removed, so that replacing an effect by the same one counts as a change of tags.
        tags.Begin();
        var container = new GameplayEffectContainer(geSpec, ComputeModifiers(geSpec));
        var place = AppliedGameplayEffects.Count;
        while (place > 0 && AppliedGameplayEffects[place - 1].spec.GameplayEffect.Priority >= geSpec.GameplayEffect.Priority)
            place--;

        AppliedGameplayEffects.Insert(place, container);
        tags.End();
    }

    private static GameplayEffectContainer.ModifierContainer[] ComputeModifiers(GameplayEffectSpec geSpec)
    {
        var definition = geSpec.GameplayEffect.GameplayEffect;
        var custom = definition.CustomModifier.CalculateModifier?.CalculateModifiers(
            definition.CustomModifier.CalculateMagnitude(geSpec) ?? 0, geSpec);
        var modifiers = definition.Modifiers;
        if (modifiers.Length == 0 && custom is null)
            return [];

        var computed = new GameplayEffectContainer.ModifierContainer[modifiers.Length + (custom?.Count ?? 0)];
        for (var i = 0; i < modifiers.Length; i++)
        {
            var amount = modifiers[i].AmountFor(geSpec);
            computed[i] = new(modifiers[i].Attribute!, modifiers[i].ModifierOperator switch
            {
                AttributeModifierType.Add => new(amount, 0, 0),
                AttributeModifierType.Multiply => new(0, amount, 0),
                AttributeModifierType.Override => new(0, 0, amount),
                _ => default,
            });
        }

        custom?.CopyTo(computed, modifiers.Length);
        return computed;
    }

    private void SumModifiers()
    {
        AttributeComponent.ResetAttributeModifiers();
        for (var i = 0; i < AppliedGameplayEffects.Count; i++)
        {
            var container = AppliedGameplayEffects[i];
            if (!container.spec.IsActive || container.modifiers is null)
                continue;

            foreach (var modifier in container.modifiers)
            {
                if (modifier is not null)
                    AttributeComponent.UpdateAttributeModifiers(modifier.Attribute, modifier.Modifier, out _);
            }
        }
    }

    /// <summary>Only writes to the list if more than a timer has changed, as a synced list sends every write.</summary>
    private void RunTimers(float deltaTime)
    {
        for (var i = 0; i < AppliedGameplayEffects.Count; i++)
        {
            var container = AppliedGameplayEffects[i];
            var spec = container.spec;
            var effect = spec.GameplayEffect;
            if (effect.GameplayEffect.DurationPolicy == DurationPolicy.Instant)
                continue;

            var wasActive = spec.IsActive;
            spec.UpdateRemainingDuration(deltaTime);
            spec.IsActive = CheckTagRequirementsMet(effect.GameplayEffectTags.OngoingTagRequirements);
            var executes = false;
            if (spec.IsActive)
                spec.TickPeriodic(deltaTime, out executes);

            if (executes && effect.Period.ReevaluateEffectValue)
                AppliedGameplayEffects[i] = new(spec, ComputeModifiers(spec));
            else if (spec.IsActive != wasActive)
                AppliedGameplayEffects[i] = container;

            if (executes && !effect.Period.ReevaluateEffectValue)
                ApplyInstant(spec);
        }
    }

    private void RemoveExpired()
    {
        for (var i = AppliedGameplayEffects.Count - 1; i >= 0; i--)
        {
            var spec = AppliedGameplayEffects[i].spec;
            if (spec.GameplayEffect.GameplayEffect.DurationPolicy == DurationPolicy.HasDuration && spec.DurationRemaining <= 0)
                AppliedGameplayEffects.RemoveAt(i);
        }
    }
}
