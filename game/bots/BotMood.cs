using Borvane.Game.Combat;
using Borvane.Game.Match;

namespace Borvane.Game.Bots;

/// <summary>
/// How a bot takes what happens in the match, so that there is always something to see and it never ends too soon: silence makes it
/// restless, and whenever somebody falls all take fright for a while.
/// </summary>
internal sealed class BotMood(World world, RandomSource random)
{
    private readonly DamageEvent wounds = world.Assets.Get<DamageEvent>("damage_event");
    private readonly KillEvent kills = world.Assets.Get<KillEvent>("kill_event");
    private BotTemper temper = null!;
    private double restlessFrom;
    private double fallenAt;

    /// <summary>Nobody has hurt anybody for longer than it can stand.</summary>
    public bool IsRestless => world.Clock.Time > restlessFrom;

    /// <summary>It grows from 0, when the match begins or somebody has just fallen, to 1.</summary>
    public float Courage => IsRestless ? 1 : MathF.Min(1, (float)(world.Clock.Time - fallenAt) / temper.Fright);

    public void Begin(BotTemper temper)
    {
        this.temper = temper;
        fallenAt = world.Clock.Time;
        CalmDown();
        wounds.OnServerTrigger += Feel;
        kills.OnServerTrigger += TakeFright;
    }

    public void End()
    {
        wounds.OnServerTrigger -= Feel;
        kills.OnServerTrigger -= TakeFright;
    }

    private void Feel(DamageEventContext hit)
    {
        if (hit.Data is not ShrinkingRingData)
            CalmDown();
    }

    private void CalmDown() => restlessFrom = world.Clock.Time + random.Range(temper.Patience.X, temper.Patience.Y);

    private void TakeFright(KillEventContext kill) => fallenAt = world.Clock.Time;
}
