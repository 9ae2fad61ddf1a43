using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>One character's gadget: aimed while its key is held, used when the key is released.</summary>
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

    /// <summary>Metres to the aimed place; 0 while the gadget isn't aimed.</summary>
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

        // If another action delayed the wind-up, the server started it in another tick than the owner, whose list then holds the
        // effects of both.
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
