using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>A gadget on one character: aimed while its key is held, used when it is let go.</summary>
public class GadgetAbilitySpec : AbilitySpec
{
    private readonly GadgetAbilityScriptableObject gadget;
    private readonly List<GameplayEffectSpec> onWindUpEffectSpecs = [];

    public GadgetAbilitySpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float level, bool isActive)
        : base(ability, owner, level, isActive)
    {
        gadget = (GadgetAbilityScriptableObject)ability;
        ShouldWindUp = gadget is
        {
            ShouldWindUp: true,
            MouseControlActivationType: ActivationType.OnButtonHold,
            JoystickControlActivationType: ActivationType.OnButtonHold,
        };
    }

    public override bool SupportsClientPrediction => true;

    /// <summary>Metres to where it would go; 0 while nothing is aimed.</summary>
    public ReactiveProperty<float> AimDistance { get; } = new();

    public override void InitializeAbility()
    {
        base.InitializeAbility();
        foreach (var effect in gadget.OnEquipEffects)
            Owner.ApplyOwn(effect);
    }

    public override IObservable<Unit> WindUpAbility() => Observable.Defer(() =>
    {
        foreach (var effect in gadget.OnWindUpEffects)
            onWindUpEffectSpecs.Add(Owner.ApplyOwn(effect));

        return Done;
    });

    public override void EndWindUp()
    {
        base.EndWindUp();
        TakeBackWindUp();

        // If the hands were busy before, the server began in another tick than the owner, whose list holds both.
        for (var i = Owner.AppliedGameplayEffects.Count - 1; i >= 0; i--)
        {
            var spec = Owner.AppliedGameplayEffects[i].spec;
            if (gadget.OnWindUpEffects.Contains(spec.GameplayEffect))
                Owner.RemoveGameplayEffectSpecFromSelf(spec);
        }
    }

    public override IObservable<Unit> ActivateAbility()
    {
        if (Ability.Cooldown is { } cooldown)
            Owner.ApplyOwn(cooldown);

        return Observable.Defer(() =>
        {
            if (Ability.Cost is { } cost)
                Owner.ApplyOwn(cost);

            TakeBackWindUp();
            foreach (var effect in gadget.OnFireEffects)
                Owner.ApplyOwn(effect);

            return Done;
        });
    }

    public override void CancelAbility()
    {
        base.CancelAbility();
        TakeBackWindUp();
    }

    private void TakeBackWindUp()
    {
        foreach (var effect in onWindUpEffectSpecs)
            Owner.RemoveGameplayEffectSpecFromSelf(effect);

        onWindUpEffectSpecs.Clear();
    }
}
