using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>Which side of a hit the owner has to be on.</summary>
public enum DamageEventContextEntity
{
    Source = 0,
    Target = 1,
}

public enum DamageEventContextInstigator
{
    /// <summary>Any source of damage.</summary>
    None = 0,

    /// <summary>Only projectiles.</summary>
    Weapon = 1,
}

/// <summary>Applies effects when the owner is healed in the same tick as a hit.</summary>
public sealed class HealOnDamageEventTriggerContainer : EffectTriggerContainer
{
    [Stored]
    private DamageEvent damageEvent = null!;

    [Stored]
    private DamageEventContextEntity damageEventEntity;

    [Stored]
    private DamageEventContextInstigator damageEventInstigator;

    [Stored]
    private HealEvent healEvent = null!;

    [Stored]
    private GameplayEffectScriptableObject[] effects = [];

    private int lastDamageEventTick = -1;

    private int Tick => (int)(Owner!.Time?.LocalTick ?? 0);

    protected override void Listen()
    {
        lastDamageEventTick = -1;
        damageEvent.OnServerTrigger += OnDamage;
        healEvent.OnServerTrigger += OnHeal;
    }

    protected override void StopListening()
    {
        damageEvent.OnServerTrigger -= OnDamage;
        healEvent.OnServerTrigger -= OnHeal;
    }

    private void OnDamage(DamageEventContext context)
    {
        var entity = damageEventEntity == DamageEventContextEntity.Source ? context.Source : context.Target;
        if (entity == Owner && (damageEventInstigator != DamageEventContextInstigator.Weapon || context.Data is ProjectileData))
            lastDamageEventTick = Tick;
    }

    private void OnHeal(HealEventContext context)
    {
        if (context.Target == Owner && lastDamageEventTick == Tick)
            Apply(effects);
    }
}
