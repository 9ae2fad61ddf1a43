using Borvane.Game.Abilities;
using Borvane.Game.Character;

namespace Borvane.Game.Combat;

/// <summary>
/// Applies effects when its owner is hit, is healed or eliminates another character, depending on which events are set.
/// </summary>
public sealed class ScriptableEventTriggerContainer : EffectTriggerContainer
{
    [Stored]
    private DamageEvent? damageEvent;

    [Stored]
    private HealEvent? healEvent;

    [Stored]
    private KillEvent? killEvent;

    [Stored]
    private GameplayEffectScriptableObject[] effects = [];

    protected override void Listen()
    {
        damageEvent?.OnServerTrigger += OnDamage;
        healEvent?.OnServerTrigger += OnHeal;
        killEvent?.OnServerTrigger += OnKill;
    }

    protected override void StopListening()
    {
        damageEvent?.OnServerTrigger -= OnDamage;
        healEvent?.OnServerTrigger -= OnHeal;
        killEvent?.OnServerTrigger -= OnKill;
    }

    private void OnDamage(DamageEventContext context) => ApplyIf(context.Target);

    private void OnHeal(HealEventContext context) => ApplyIf(context.Target);

    /// <summary>Ignores kills by shots that land after their shooter has died: healing as a reward would revive it.</summary>
    private void OnKill(KillEventContext context)
    {
        if (context.Caster?.Get<PlayerEntity>() is { } killer && killer.GetAttributeValue(killer.HealthAttribute) > 0)
            ApplyIf(context.Caster);
    }

    private void ApplyIf(AbilitySystemCharacter? character)
    {
        if (character == Owner)
            Apply(effects);
    }
}
