using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Game.Bots;

/// <summary>Follows somebody with a human's hand, and fires when it feels sure.</summary>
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

/// <summary>Uses its hero's move when that is worth its while.</summary>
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

/// <summary>Calls for support as soon as it has earned it.</summary>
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

/// <summary>Looks where it goes.</summary>
public sealed class LookAhead : BotAction
{
    protected override NodeStatus Update()
    {
        Bot.Mind.Hand.LookAhead();
        return NodeStatus.Running;
    }
}
