using Borvane.Game.Combat;
using Borvane.Game.Match;

namespace Borvane.Game.Bots;

/// <summary>
/// A bot's mood. It keeps the match interesting, and from ending too soon: when nobody is hurt for a while the bot gets restless
/// and looks for a fight, and after each kill all bots are afraid for a while.
/// </summary>
internal sealed class BotMood(World world, RandomSource random)
{
    private readonly DamageEvent wounds = world.Assets.Get<DamageEvent>("damage_event");
    private readonly KillEvent kills = world.Assets.Get<KillEvent>("kill_event");
    private BotTemper temper = null!;
    private double restlessFrom;
    private double fallenAt;

    /// <summary>Whether nobody in the match has been hurt for longer than the bot's patience.</summary>
    public bool IsRestless => world.Clock.Time > restlessFrom;

    /// <summary>Grows from 0, at the start of the match and after each kill, to 1.</summary>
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
