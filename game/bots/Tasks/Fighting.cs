using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Game.Bots;

/// <summary>Aims at an enemy as a human would, and fires when the aim is good enough.</summary>
public sealed class FireAtEnemy : BotAction
{
    public Parameter<BotBehaviour> Target = null!;

    protected override NodeStatus Update()
    {
        Bot.Mind.Hand.Aim(Target.Value.Position, Bot.Mind.TickLength);
        return NodeStatus.Running;
    }

    protected override void Stop() => Bot.StopCast();
}

/// <summary>Uses its hero ability when that is worthwhile.</summary>
public sealed class UseHeroAbility : BotAction
{
    public Parameter<BotBehaviour> Target = null!;

    protected override NodeStatus Update()
    {
        Bot.Mind.Moves.Consider(Target.Value.Position, Bot.Mind.TickLength);
        return NodeStatus.Running;
    }

    protected override void Stop() => Bot.CharacterActions &= ~CharacterActions.HeroAbility;
}

/// <summary>Uses its support ability as soon as it can.</summary>
public sealed class UseSupportAbility : BotAction
{
    protected override NodeStatus Update()
    {
        Stop();
        if (Bot.PlayerEntity.AbilityManager.GetAbilitySpec(AbilityType.SupportAbility)?.Value?.CanActivateAbility() == true)
            Bot.CharacterActions |= CharacterActions.SupportAbility;

        return NodeStatus.Running;
    }

    protected override void Stop() => Bot.CharacterActions &= ~CharacterActions.SupportAbility;
}

/// <summary>Looks in the direction in which it walks.</summary>
public sealed class LookAhead : BotAction
{
    protected override NodeStatus Update()
    {
        Bot.Mind.Hand.LookAhead();
        return NodeStatus.Running;
    }
}
