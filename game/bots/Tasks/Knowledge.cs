using Borvane.Game.Items;

namespace Borvane.Game.Bots;

/// <summary>Saves the enemy that it fights. Succeeds while it sees that enemy.</summary>
public sealed class SeesEnemy : BotCondition
{
    public Output<BotBehaviour?> SaveAs = null!;

    protected override bool Check()
    {
        SaveAs.Save(Bot.Mind.Enemy);
        return Bot.Mind is { IsEnemyInSight: true, Enemy.IsDestroyed: false };
    }
}

/// <summary>Saves the enemy that it fights or has just lost sight of.</summary>
public sealed class HasEnemy : BotCondition
{
    public Output<BotBehaviour?> SaveAs = null!;

    protected override bool Check()
    {
        SaveAs.Save(Bot.Mind.Enemy);
        return Bot.Mind.Enemy is { IsDestroyed: false };
    }
}

/// <summary>Saves the last known place of an enemy that is out of sight, until it forgets that enemy.</summary>
public sealed class RemembersEnemy : BotCondition
{
    public Output<Vector3> SaveAs = null!;

    protected override bool Check()
    {
        SaveAs.Save(Bot.Mind.EnemyLastSeen);
        return Bot.Mind is { IsEnemyInSight: false, Enemy: not null };
    }
}

/// <summary>Saves where it expects to find an enemy, so that it can go there if it has nothing better to do.</summary>
public sealed class HasTrail : BotCondition
{
    public Output<Vector3> SaveAs = null!;

    protected override bool Check()
    {
        if (Bot.Mind.Trail is not { } place)
            return false;

        SaveAs.Save(place);
        return true;
    }
}

/// <summary>Saves a pick-up nearby that it could use.</summary>
public sealed class WantsCollectible : BotCondition
{
    public Output<Collectible?> SaveAs = null!;

    protected override bool Check()
    {
        SaveAs.Save(Bot.Mind.Wanted);
        return Bot.Mind.Wanted is { IsSpawned: true };
    }
}

/// <summary>Whether it has so little health and armour left that its temper makes it avoid fights.</summary>
public sealed class IsAfraid : BotCondition
{
    protected override bool Check()
    {
        var body = Bot.PlayerEntity;
        var fear = Bot.Mind.Temper.Fear * (1 - Bot.Mind.Mood.Courage);
        return body.Health.Value + body.Armour.Value < fear * (body.MaxHealth.Value + body.MaxArmour.Value);
    }
}

/// <summary>Whether the last kill in the match is long enough ago.</summary>
public sealed class HasCourage : BotCondition
{
    /// <summary>From 0, right after a kill, to 1.</summary>
    public Parameter<float> AtLeast = 0.6f;

    protected override bool Check() => Bot.Mind.Mood.Courage >= AtLeast.Value;
}

/// <summary>Whether the ring will catch it unless it leaves now.</summary>
public sealed class MustLeave : BotCondition
{
    /// <summary>Metres from the ring that it wants to keep.</summary>
    public Parameter<float> Margin = 5f;

    protected override bool Check() => Bot.Mind.MustLeave(Margin.Value);
}

/// <summary>Whether its magazine holds less than a share of its rounds.</summary>
public sealed class NeedsReload : BotCondition
{
    public Parameter<float> Below = 1f;

    protected override bool Check() => Bot.PlayerEntity.CurrentAmmo.Value < Below.Value * Bot.PlayerEntity.MaxAmmo.Value;
}
