using Borvane.Engine;
using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Protocol.Assets;
using Borvane.Tests;
using WQZ;

namespace Borvane.Bench;

/// <summary>
/// Lets bots with the best perks fight for hours, and prints which weapons, heroes and perks win, for balancing.
/// </summary>
public sealed class BalanceBench : Bench
{
    private readonly Dictionary<WeaponAbilityScriptableObject, Record> weapons = [];
    private readonly Dictionary<HeroClass, Record> heroes = [];
    private readonly Dictionary<AbstractAbilityScriptableObject, Record> perks = [];
    private int aircraftCalls;
    private int aircraftKills;

    public override string Name => "balance";

    public override void Run(BenchOptions options)
    {
        using var match = new GameMatch(clients: 0, bots: 12);
        match.Server.Run(() => Watch(match.Server));
        var hours = options.Get("hours", 4);
        for (var second = 0; second < hours * 3600; second++)
        {
            match.Run(1);
            match.Server.Run(CountSecond);
        }

        // Only normal weapons are compared: better ones are picked up by chance.
        var plain = weapons.Where(pair => pair.Key.WeaponRarity == WeaponRarity.Normal).OrderBy(pair => pair.Value.KillsPerMinute).ToArray();
        foreach (var (weapon, record) in plain)
            Print($"{weapon}.kills_per_minute", record.KillsPerMinute);

        Print("weapons.best_by_worst", plain[^1].Value.KillsPerMinute / plain[0].Value.KillsPerMinute, atMost: 2);
        foreach (var (heroClass, record) in heroes)
            Print($"{heroClass}.kills_per_death".ToLowerInvariant(), record.KillsPerDeath, atLeast: 0.8, atMost: 1.25);

        foreach (var (perk, record) in perks.OrderBy(pair => pair.Value.KillsPerDeath))
            Print($"{perk}.kills_per_death", record.KillsPerDeath, atLeast: 0.75, atMost: 1.3);

        // Bots run from the aircraft, so it kills only now and then.
        Print("aircraft.calls_per_hour", aircraftCalls / hours);
        Print("aircraft.kills_per_call", (double)aircraftKills / aircraftCalls, atLeast: 0.2, atMost: 0.8);
    }

    private void Watch(World server)
    {
        var best = server.Assets.All<AbilityItemData>()
            .Where(item => item is { ItemCollection.CollectionType: CollectionType.Perk, AbilityLevel: Constants.MAX_PERK_LEVEL })
            .ToArray();
        server.Scenes.FindComponent<OpenMatch>()!.BotLoadOut = () =>
        {
            best.Shuffle();
            return OpenMatch.NewLoadOut("", [.. best.Take(3).Select(perk => perk.AssetName)]);
        };
        var plain = server.Assets.All<WeaponAbilityScriptableObject>()
            .Where(weapon => weapon is { WeaponRarity: WeaponRarity.Normal, Cost: not null })
            .ToArray();
        ServiceLocator.Resolve<MatchSessionModel>().PlayersInMatch.Added.Subscribe(added =>
            added.Value.CharacterInventory.OnPickupWeapon(plain[server.Random.Range(0, plain.Length)]));
        ServiceLocator.Resolve<InstancesManager<AircraftEntity>>().Instances.Added.Subscribe(_ => aircraftCalls++);
        server.Assets.Get<CharacterSettings>("character").KillEvent.OnServerTrigger += kill =>
        {
            if (kill.Caster?.Get<AircraftEntity>() is not null)
                aircraftKills++;

            if (kill.Caster?.Get<PlayerEntity>() is not { } winner || kill.Target?.Get<PlayerEntity>() is not { } loser)
                return;

            Of(weapons, WeaponOf(winner)).Kills++;
            Of(heroes, ClassOf(winner)).Kills++;
            Of(heroes, ClassOf(loser)).Deaths++;
            foreach (var perk in winner.AbilityManager.PerksAbilitySpecs)
                Of(perks, perk!.Ability).Kills++;

            foreach (var perk in loser.AbilityManager.PerksAbilitySpecs)
                Of(perks, perk!.Ability).Deaths++;
        };
    }

    private void CountSecond()
    {
        // A shrinking ring would decide the fights.
        ((ShrinkingRingSystem)ServiceLocator.Resolve<IShrinkingRing>()).ResetServer();
        foreach (var player in ServiceLocator.Resolve<InstancesManager<PlayerEntity>>().Instances)
        {
            if (player is { IsAlive.Value: true, IsSpawningIn.Value: false })
                Of(weapons, WeaponOf(player)).Seconds++;
        }
    }

    private static WeaponAbilityScriptableObject WeaponOf(PlayerEntity player) => player.WeaponManager.WeaponAbility.Value!;

    private static HeroClass ClassOf(PlayerEntity player) =>
        ((CharacterItemData)ServiceLocator.Resolve<IItemRepository>()[player.PlayerLoadOutData.Value!.CharacterItemId]).HeroClass;

    private static Record Of<TKey>(Dictionary<TKey, Record> records, TKey key)
        where TKey : notnull
    {
        if (!records.TryGetValue(key, out var record))
            records[key] = record = new();

        return record;
    }

    private sealed class Record
    {
        public int Seconds { get; set; }

        public int Kills { get; set; }

        public int Deaths { get; set; }

        public double KillsPerDeath => (double)Kills / Deaths;

        public double KillsPerMinute => 60.0 * Kills / Seconds;
    }
}
