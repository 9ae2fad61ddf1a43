namespace Borvane.Game.Abilities;

/// <summary>An ability of one character: checks whether it can be used, and runs the steps of a use.</summary>
public abstract class AbilitySpec : ISyncObject
{
    /// <summary>A step that takes no time.</summary>
    protected static readonly IObservable<Unit> Done = new OneValue<Unit>(Unit.Default);

    private static readonly IObservable<bool> Refused = new OneValue<bool>(false);

    /// <summary>Reused, as the cost is checked in every tick while the trigger is held.</summary>
    private GameplayEffectSpec? costInQuestion;

    protected AbilitySpec()
    {
    }

    protected AbilitySpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner)
        : this(ability, owner, 0, false)
    {
    }

    protected AbilitySpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float level, bool isActive)
    {
        Ability = ability;
        Owner = owner;
        Level = level;
        IsActive.Value = isActive;
    }

    public AbstractAbilityScriptableObject Ability { get; protected set; } = null!;

    public AbilitySystemCharacter Owner { get; protected set; } = null!;

    /// <summary>Sent as an integer.</summary>
    public float Level { get; protected set; }

    public ReactiveProperty<bool> IsActive { get; } = new(false);

    public ReactiveProperty<bool> IsWindingUp { get; } = new(false);

    public bool ShouldWindUp { get; set; }

    /// <summary>Fired after every change of state, so that the component that holds the spec sends it again.</summary>
    public ReactiveCommand ForceSync { get; } = new();

    /// <summary>Whether the owner runs a predicted copy.</summary>
    public abstract bool SupportsClientPrediction { get; }

    /// <summary>
    /// Emits false if the ability can't be wound up now. Otherwise winds it up on subscription and emits true at the end.
    /// </summary>
    public IObservable<bool> TryActivateWindUp()
    {
        if (!CanActivateAbility() || IsWindingUp.Value)
            return Refused;

        return Observable.Defer(() =>
        {
            IsWindingUp.Value = true;
            ForceSync.Execute();
            return WindUpAbility().IgnoreElements().Select(_ => true).Concat(Observable.Return(true));
        });
    }

    /// <summary>
    /// Emits false if the ability can't be used now. Otherwise uses it on subscription and emits true at the end.
    /// </summary>
    public IObservable<bool> TryActivateAbility(uint tick) => CanActivateAbility() ? new AbilityUse(this, tick) : Refused;

    /// <summary>Not in use, affordable, off cooldown, and the owner's tags allow it.</summary>
    public virtual bool CanActivateAbility() =>
        !IsActive.Value
        && CheckCost()
        && CheckCooldown().TimeRemaining <= 0
        && Owner.CheckTagRequirementsMet(Ability.CastingTagRequirements);

    /// <summary>Called when the spec was put into a slot.</summary>
    public virtual void InitializeAbility()
    {
    }

    public virtual void CancelAbility()
    {
        IsActive.Value = false;
        IsWindingUp.Value = false;
        ForceSync.Execute();
    }

    /// <summary>How long it stays active.</summary>
    public virtual GameplayEffectTimeData CheckActive() => default;

    public virtual GameplayEffectTimeData CheckCooldown() =>
        Ability.Cooldown is { } cooldown ? Owner.GetGameplayEffectTimeData(cooldown.GameplayEffectTags.GrantedTags) : default;

    public virtual IObservable<Unit> PreActivate(uint tick)
    {
        IsActive.Value = true;
        ForceSync.Execute();
        return Done;
    }

    public virtual IObservable<Unit> ActivateAbility() => Done;

    public virtual void EndAbility()
    {
        IsActive.Value = false;
        ForceSync.Execute();
    }

    public virtual IObservable<Unit> WindUpAbility() => Done;

    public virtual void EndWindUp()
    {
        IsWindingUp.Value = false;
        ForceSync.Execute();
    }

    /// <summary>Whether paying leaves every attribute at zero or above.</summary>
    public virtual bool CheckCost()
    {
        if (Ability.Cost is not { } cost)
            return true;

        costInQuestion ??= Owner.MakeOutgoingSpec(cost, Level);
        costInQuestion.SetLevel(Level).Reset();
        foreach (var modifier in cost.GameplayEffect.Modifiers)
        {
            if (modifier.ModifierOperator != AttributeModifierType.Add || modifier.Attribute is not { } attribute)
                continue;

            var change = modifier.AmountFor(costInQuestion);
            Owner.AttributeComponent.GetAttributeValue(attribute, out var value);
            if (value.CurrentValue + change < 0 || value.BaseValue + change < 0)
                return false;
        }

        return true;
    }

    /// <summary>Writes the fields of this type of ability, after the common part.</summary>
    public virtual void Write(ByteWriter writer)
    {
    }

    public virtual void Read(ByteReader reader)
    {
    }
}
