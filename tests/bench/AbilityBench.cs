using Borvane.Engine;
using Borvane.Game.Abilities;
using Borvane.Game.Match;
using Borvane.Tests;

namespace Borvane.Bench;

/// <summary>Twenty characters with eight effects each, as in a fight: perks, cooldowns, a stun.</summary>
public sealed class AbilityBench : Bench
{
    private const int Characters = 20;
    private const int Replayed = 15;

    private static readonly string[] Effects =
    [
        "perk_gunner_quick_reload_05.onEquipEffects[0]",
        "perk_covert_last_ditch_05.onTriggerEffects[0].Effects[0]",
        "perk_technician_desperado_05.onTriggerEffects[0].effects[0]",
        "sniperrifle_awp_normal.Cooldown",
        "reload_weapon.Cooldown",
        "dash.Cooldown",
        "reload_gadget.Cooldown",
        "stunned",
    ];

    /// <summary>Empty templates for the names that the content refers to: none is instantiated here.</summary>
    private static readonly Template[] Named = [.. MatchNetwork.Templates.Select(template => new Template(template.Name, _ => { }))];

    public override string Name => "abilities";

    public override void Run(BenchOptions options)
    {
        using var match = new EffectMatch(GameContent.Server, roundTrip: options.Get("round-trip", 450), templates: Named);
        var world = match.Server.World;
        var attributes = world.Assets.All<AttributeScriptableObject>()
            .Select(attribute => new AttributeValue { Attribute = attribute, BaseValue = 1 })
            .ToArray();
        var characters = Enumerable.Range(0, Characters).Select(_ => match.Spawn(null, attributes).OnServer).ToList();

        // Expired effects are renewed, so that there are always eight. While ticks are timed, effects are endless, so that none has
        // to be renewed.
        var isFight = true;
        world.Ticks.Ticked.Add(_ => characters.ForEach(character => Renew(character, isFight)));
        match.Run(5);
        var down = MeasureTraffic(match, options.Get("seconds", 20));

        isFight = false;
        match.Run(20);
        Print("effects.tick_us", world.Run(() => Timing.Microseconds(100, _ => Tick(world))), atMost: 60);
        Print("effects.allocated_bytes", LinkBench.MeasureServer(match, 5).Allocated.Median, atMost: 0);
        Print("effects.down_bytes_per_s", down, atMost: 4000);

        characters.Add(match.Spawn(client: 0, attributes).OnServer);
        var own = match.Clients[0];
        match.RunUntil(() => own.Time.LocalTick - own.Objects.ConfirmedRecord == Replayed);
        Print("prediction.replay_us", own.World.Run(() => Timing.Microseconds(100, _ => own.World.Ticks.PostTicked.Raise(own.Time.TickDelta))), atMost: 50);
    }

    private static double MeasureTraffic(EffectMatch match, double seconds)
    {
        var client = match.Server.Server.Clients[0];
        var before = client.BytesSent;
        match.Run(seconds);
        return (client.BytesSent - before) / seconds;
    }

    private static void Tick(World world)
    {
        world.Ticks.Ticked.Raise(world.Ticks.TickDelta);
        world.Ticks.PostTicked.Raise(world.Ticks.TickDelta);
    }

    private static void Renew(AbilitySystemCharacter character, bool isFight)
    {
        if (character.AppliedGameplayEffects.Count == Effects.Length)
            return;

        foreach (var id in Effects)
        {
            var effect = character.World.Assets.Get<GameplayEffectScriptableObject>(id);
            if (character.AppliedGameplayEffects.Any(stored => stored.spec.GameplayEffect == effect))
                continue;

            var spec = character.MakeOutgoingSpec(effect);
            character.ApplyGameplayEffectSpecToSelf(isFight ? spec : spec.SetDuration(float.MaxValue));
        }
    }
}
