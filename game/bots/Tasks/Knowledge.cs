using Borvane.Game.Core;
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
        return body.Health.Value + body.Armour.Value < Bot.Mind.Temper.Fear * (body.MaxHealth.Value + body.MaxArmour.Value);
    }
}

/// <summary>Whether the ring will catch it unless it goes now.</summary>
public sealed class MustLeave : BotCondition
{
    /// <summary>Seconds that it wants to have left.</summary>
    public Parameter<float> Margin = 5f;

    protected override bool Check() => Bot.Mind.MustLeave(Margin.Value);
}

/// <summary>Whether so few are still alive that they could look for each other in vain.</summary>
public sealed class FewAreLeft : BotCondition
{
    /// <summary>With itself.</summary>
    public Parameter<int> AtMost = 2;

    protected override bool Check()
    {
        var alive = 0;
        foreach (var player in ServiceLocator.Resolve<MatchSessionModel>().PlayersInMatch)
            alive += player.IsAlive.Value ? 1 : 0;

        return alive <= AtMost.Value;
    }
}

/// <summary>Whether its magazine lacks more than a share.</summary>
public sealed class NeedsReload : BotCondition
{
    public Parameter<float> Below = 1f;

    protected override bool Check() => Bot.PlayerEntity.CurrentAmmo.Value < Below.Value * Bot.PlayerEntity.MaxAmmo.Value;
}
