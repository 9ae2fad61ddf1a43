using Borvane.Game.Items;

namespace Borvane.Game.Bots;

/// <summary>Saves whom it fights, while it sees him.</summary>
public sealed class SeesEnemy : BotCondition
{
    public Output<BotBehaviour?> SaveAs = null!;

    protected override bool Check()
    {
        SaveAs.Save(Bot.Mind.Enemy);
        return Bot.Mind is { IsEnemyInSight: true, Enemy.IsDestroyed: false };
    }
}

/// <summary>Saves whom it fights or has just lost from sight.</summary>
public sealed class HasEnemy : BotCondition
{
    public Output<BotBehaviour?> SaveAs = null!;

    protected override bool Check()
    {
        SaveAs.Save(Bot.Mind.Enemy);
        return Bot.Mind.Enemy is { IsDestroyed: false };
    }
}

/// <summary>Saves where somebody was who got out of sight, until it forgets him.</summary>
public sealed class RemembersEnemy : BotCondition
{
    public Output<Vector3> SaveAs = null!;

    protected override bool Check()
    {
        SaveAs.Save(Bot.Mind.EnemyLastSeen);
        return Bot.Mind is { IsEnemyInSight: false, Enemy: not null };
    }
}

/// <summary>Saves where it expects somebody: whoever has nothing better to do goes there.</summary>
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

/// <summary>Saves something near that would do it good.</summary>
public sealed class WantsCollectible : BotCondition
{
    public Output<Collectible?> SaveAs = null!;

    protected override bool Check()
    {
        SaveAs.Save(Bot.Mind.Wanted);
        return Bot.Mind.Wanted is { IsSpawned: true };
    }
}

/// <summary>Whether so little is left of it that its temper would rather be elsewhere.</summary>
public sealed class IsAfraid : BotCondition
{
    protected override bool Check()
    {
        var body = Bot.PlayerEntity;
        var fear = Bot.Mind.Temper.Fear * (1 - Bot.Mind.Mood.Courage);
        return body.Health.Value + body.Armour.Value < fear * (body.MaxHealth.Value + body.MaxArmour.Value);
    }
}

/// <summary>Whether it is long enough ago that somebody fell.</summary>
public sealed class HasCourage : BotCondition
{
    /// <summary>From 0, just after a fall, to 1.</summary>
    public Parameter<float> AtLeast = 0.6f;

    protected override bool Check() => Bot.Mind.Mood.Courage >= AtLeast.Value;
}

/// <summary>Whether the ring will catch it unless it goes now.</summary>
public sealed class MustLeave : BotCondition
{
    /// <summary>Metres from the ring that it wants to keep.</summary>
    public Parameter<float> Margin = 5f;

    protected override bool Check() => Bot.Mind.MustLeave(Margin.Value);
}

/// <summary>Whether its magazine lacks more than a share.</summary>
public sealed class NeedsReload : BotCondition
{
    public Parameter<float> Below = 1f;

    protected override bool Check() => Bot.PlayerEntity.CurrentAmmo.Value < Below.Value * Bot.PlayerEntity.MaxAmmo.Value;
}
