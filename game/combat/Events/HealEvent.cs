using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>A character has regained health.</summary>
public sealed class HealEvent : GameplayEvent<HealEventContext>
{
    public void TriggerHealEvent(AbilitySystemCharacter? target, float healValue)
    {
        if (target is { IsDestroyed: false })
            TriggerServer(new(target, healValue));
    }
}

public readonly record struct HealEventContext(AbilitySystemCharacter? Target, float HealValue);
