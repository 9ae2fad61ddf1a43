using Borvane.Game.Abilities;
using Borvane.Game.Core;

namespace Borvane.Game.Combat;

/// <summary>Reloads: blocks firing for a time and then fills the clip, unless it is interrupted.</summary>
public sealed class ReloadingAbilitySpec : AbilitySpec
{
    /// <summary>Ticks.</summary>
    private const int Slack = 3;

    private readonly ReloadingAbilityScriptableObject reload;
    private GameplayEffectSpec? cooldownSpec;

    public ReloadingAbilitySpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float level, bool isActive)
        : base(ability, owner, level, isActive) => reload = (ReloadingAbilityScriptableObject)ability;

    public override bool SupportsClientPrediction => true;

    public override bool CanActivateAbility() =>
        base.CanActivateAbility() && Owner.CurrentOf(reload.AmmoAttribute) < Owner.CurrentOf(reload.AmmoMaxAttribute);

    public override IObservable<Unit> ActivateAbility()
    {
        var duration = 0f;
        if (reload.Cooldown is { } cooldown)
        {
            cooldownSpec = Owner.ApplyOwn(cooldown);
            duration = CheckCooldown().TotalDuration;

            // The timer below counts whole ticks, so it ends a little after the cooldown would. Other actions have to stay
            // blocked until then.
            var held = duration + Slack * (float)Owner.AbilityTime.TickDelta;
            cooldownSpec.SetDuration(held).SetTotalDuration(held);
        }

        return ObservableTimer.TimerTick(Owner.AbilityTime, ObservableTimer.Seconds(duration))
            .Select(_ => true)
            .Merge(IsActive.Where(active => !active))
            .Take(1)
            .Select(_ =>
            {
                if (IsActive.Value && reload.ReloadedEffect is { } reloaded)
                    Owner.ApplyOwn(reloaded);

                return Unit.Default;
            });
    }

    public override void EndAbility()
    {
        if (cooldownSpec is not null)
            Owner.RemoveGameplayEffectSpecFromSelf(cooldownSpec);

        cooldownSpec = null;
        base.EndAbility();
    }
}
