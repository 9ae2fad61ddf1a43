using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>A character was eliminated, by another one or by the Ring.</summary>
public sealed class KillEvent : GameplayEvent<KillEventContext>
{
    public void TriggerKillEvent(AbilitySystemCharacter? caster, AbilitySystemCharacter? target) => TriggerServer(new(caster, target));
}

public readonly record struct KillEventContext(AbilitySystemCharacter? Caster, AbilitySystemCharacter? Target);
