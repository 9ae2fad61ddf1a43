namespace Borvane.Game.Bots;

/// <summary>Fires at a character for a while, but stops sooner if the character hides.</summary>
public class CastAtPlayer : BotAction
{
    public Parameter<BotBehaviour> Target = null!;
    public Parameter<float> FiringAngleSpread = 0f;
    public Parameter<BotAbilityType> BotAbilityType = Bots.BotAbilityType.None;
    public Parameter<float> FiringDuration = 0f;
    public Parameter<float> FiringDurationWhenTargetIsInCover = 1f;
    private double initialFireTime;
    private double lastSeenTime;

    protected override NodeStatus Start()
    {
        initialFireTime = Now;
        lastSeenTime = 0;
        return NodeStatus.Running;
    }

    protected override NodeStatus Update()
    {
        Driver.CastAtPlayer(Target.Value, FiringAngleSpread.Value, BotAbilityType.Value);
        if (FiringDuration.Value < Now - initialFireTime)
            return NodeStatus.Success;

        if (!Target.Value.IsInCover)
        {
            lastSeenTime = 0;
            return NodeStatus.Running;
        }

        if (lastSeenTime <= 0)
            lastSeenTime = Now;

        return FiringDurationWhenTargetIsInCover.Value <= Now - lastSeenTime ? NodeStatus.Success : NodeStatus.Running;
    }

    protected override void Stop() => Driver.StopCast();
}

/// <summary>Fires straight ahead for a while.</summary>
public sealed class CastForward : BotAction
{
    public Parameter<BotAbilityType> BotAbilityType = Bots.BotAbilityType.None;
    public Parameter<float> Distance = 0f;
    public Parameter<float> FiringDuration = 0f;
    private double initialFireTime;

    protected override NodeStatus Start()
    {
        initialFireTime = Now;
        return NodeStatus.Running;
    }

    protected override NodeStatus Update()
    {
        Bot.CastForward(BotAbilityType.Value, Distance.Value);
        return FiringDuration.Value < Now - initialFireTime ? NodeStatus.Success : NodeStatus.Running;
    }

    protected override void Stop() => Bot.StopCast();
}

/// <summary>Keeps the reload key pressed until another task takes over.</summary>
public sealed class PlayerReload : BotAction
{
    protected override NodeStatus Update()
    {
        Bot.Reload();
        return NodeStatus.Running;
    }

    protected override void Stop() => Bot.StopReload();
}
