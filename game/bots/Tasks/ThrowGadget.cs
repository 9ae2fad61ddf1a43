using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Game.Bots;

/// <summary>
/// Whether its gadget is ready, its pause since the last throw is over, and the enemy is neither too near nor too far away.
/// </summary>
public sealed class CanThrowGadget : BotCondition
{
    public Parameter<BotBehaviour> Target = null!;

    /// <summary>Metres that the enemy must be away, so that the bot doesn't throw at its own feet.</summary>
    public Parameter<float> MinDistance = 4f;

    protected override bool Check()
    {
        var gadgets = Bot.PlayerEntity.GadgetManager;
        if (Now < Bot.Mind.NextThrow || gadgets.GadgetAbility.Value is not GadgetProjectileAbilityScriptableObject gadget)
            return false;

        var distance = Vector3Extension.Distance(Bot.Position, Target.Value.Position);
        return distance >= MathF.Max(MinDistance.Value, gadget.MinCastDistance)
            && distance <= gadget.MaxCastDistance
            && gadgets.GetGadgetAbilitySpec()?.CanActivateAbility() == true;
    }
}

/// <summary>Throws its gadget at an enemy.</summary>
public sealed class ThrowGadget : BotAction
{
    /// <summary>Seconds that it holds the key, and seconds that the whole throw takes.</summary>
    private const double Hold = 0.3, Throw = 0.8;

    public Parameter<BotBehaviour> Target = null!;

    /// <summary>Metres that it misses by at most.</summary>
    public Parameter<float> Error = 1.5f;

    private double start;
    private Vector3 aim;

    protected override NodeStatus Start()
    {
        start = Now;
        var mind = Bot.Mind;
        mind.PauseThrowing();
        var off = mind.Random.InUnitDisc() * Error.Value;
        aim = Target.Value.Position + new Vector3(off.X, 0, off.Y);
        Bot.StopCast();
        return NodeStatus.Running;
    }

    protected override NodeStatus Update()
    {
        Bot.CastAtPosition(aim, BotAbilityType.None);
        if (Now - start < Hold)
            Bot.CharacterActions |= CharacterActions.GadgetAbility;
        else
            Bot.CharacterActions &= ~CharacterActions.GadgetAbility;

        return Now - start < Throw ? NodeStatus.Running : NodeStatus.Success;
    }

    protected override void Stop()
    {
        Bot.CharacterActions &= ~CharacterActions.GadgetAbility;
        Bot.StopCast();
    }
}
