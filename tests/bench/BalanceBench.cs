using Borvane.Engine;
using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Game.Items;
using Borvane.Game.Match;
using Borvane.Network;
using Borvane.Protocol.Assets;
using Borvane.Tests;
using WQZ;

namespace Borvane.Bench;

/// <summary>
/// Lets bots with the best perks fight, and prints which weapons, heroes and perks win, for balancing. Matches with different
/// random numbers run on all cores until each weapon has enough eliminations.
/// </summary>
public sealed class BalanceBench : Bench
{
    /// <summary>Protects the counts, which all matches share.</summary>
    private readonly Lock counting = new();
    private readonly Dictionary<string, Record> weapons = [];
    private readonly Dictionary<HeroClass, Record> heroes = [];
    private readonly Dictionary<string, Record> perks = [];
    private int seconds;
    private int aircraftCalls;
    private int aircraftKills;

    public override string Name => "balance";

    public override void Run(BenchOptions options)
    {
        var enough = options.Get("eliminations", 1500);
        Parallel.For(0, Environment.ProcessorCount, _ => Fight(enough));

        var ranking = weapons.OrderBy(pair => pair.Value.KillsPerMinute).ToArray();
        foreach (var (weapon, record) in ranking)
            Print($"{weapon}.kills_per_minute", record.KillsPerMinute, margin: MarginOf(record.KillsPerMinute, record.Kills));

        var (worst, best) = (ranking[0].Value, ranking[^1].Value);
        var ratio = best.KillsPerMinute / worst.KillsPerMinute;
        Print("weapons.fewest_kills", FewestKills());
        Print("weapons.best_by_worst", ratio, atMost: 2, margin: MarginOf(ratio, best.Kills, worst.Kills));
        foreach (var (heroClass, record) in heroes)
            PrintKillsPerDeath(heroClass.ToString().ToLowerInvariant(), record, atLeast: 0.8, atMost: 1.25);

        foreach (var (perk, record) in perks.OrderBy(pair => pair.Value.KillsPerDeath))
            PrintKillsPerDeath(perk, record, atLeast: 0.75, atMost: 1.3);

        // Bots run from the aircraft, so it kills only now and then.
        var killsPerCall = (double)aircraftKills / aircraftCalls;
        var margin = MarginOf(killsPerCall, aircraftKills, aircraftCalls);
        Print("aircraft.calls_per_hour", aircraftCalls * 3600.0 / seconds);
        Print("aircraft.kills_per_call", killsPerCall, atLeast: 0.2, atMost: 0.8, margin: margin);
    }

    /// <summary>
    /// Returns half the width of the 95% confidence interval of a number that is proportional to these counts, or to their ratio.
    /// A count of n random events has a standard deviation of √n.
    /// </summary>
    private static double MarginOf(double value, params ReadOnlySpan<int> counts)
    {
        var variance = 0.0;
        foreach (var count in counts)
            variance += 1.0 / count;

        return 1.96 * value * Math.Sqrt(variance);
    }

    private void PrintKillsPerDeath(string name, Record record, double atLeast, double atMost)
    {
        var ratio = record.KillsPerDeath;
        Print($"{name}.kills_per_death", ratio, atMost, atLeast, MarginOf(ratio, record.Kills, record.Deaths));
    }

    /// <summary>Runs a match until each weapon has enough eliminations in all matches together.</summary>
    private void Fight(double enough)
    {
        using var match = new GameMatch(clients: 0, bots: 12);
        match.Server.Random.Restart(new RandomSource().Range(0, int.MaxValue));
        match.Server.Run(() => Watch(match.Server));
        do
        {
            match.Run(1);
            match.Server.Run(CountSecond);
        }
        while (FewestKills() < enough);
    }

    private int FewestKills()
    {
        lock (counting)
            return weapons.Values.Select(record => record.Kills).DefaultIfEmpty().Min();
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

        // Only normal weapons are compared, and each bot keeps the one it gets.
        var plain = server.Assets.All<WeaponAbilityScriptableObject>()
            .Where(weapon => weapon is { WeaponRarity: WeaponRarity.Normal, Cost: not null })
            .ToArray();
        var players = ServiceLocator.Resolve<MatchSessionModel>().PlayersInMatch;
        foreach (var player in players)
            Arm(player);

        players.Added.Subscribe(added => Arm(added.Value));
        ServiceLocator.Resolve<InstancesManager<AircraftEntity>>().Instances.Added.Subscribe(_ => Interlocked.Increment(ref aircraftCalls));
        server.Assets.Get<CharacterSettings>("character").KillEvent.OnServerTrigger += kill =>
        {
            lock (counting)
                CountKill(kill.Caster, kill.Target);
        };

        void Arm(PlayerEntity player) => player.CharacterInventory.OnPickupWeapon(plain[server.Random.Range(0, plain.Length)]);
    }

    private void CountKill(AbilitySystemCharacter? caster, AbilitySystemCharacter? target)
    {
        if (caster?.Get<AircraftEntity>() is not null)
            aircraftKills++;

        if (caster?.Get<PlayerEntity>() is not { } winner || target?.Get<PlayerEntity>() is not { } loser)
            return;

        Of(weapons, WeaponOf(winner)).Kills++;
        Of(heroes, ClassOf(winner)).Kills++;
        Of(heroes, ClassOf(loser)).Deaths++;
        foreach (var perk in winner.AbilityManager.PerksAbilitySpecs)
            Of(perks, perk!.Ability.AssetName).Kills++;

        foreach (var perk in loser.AbilityManager.PerksAbilitySpecs)
            Of(perks, perk!.Ability.AssetName).Deaths++;
    }

    private void CountSecond()
    {
        // A shrinking ring would decide the fights.
        ((ShrinkingRingSystem)ServiceLocator.Resolve<IShrinkingRing>()).ResetServer();

        // Otherwise the bots would soon carry better weapons. Picking one up takes longer than a second.
        foreach (var thing in ServiceLocator.Resolve<InstancesManager<Collectible>>().Instances.ToArray())
        {
            if (thing.CollectibleData!.IsWeaponCollectible)
                NetworkManager.Instance!.Objects.Despawn(thing.Object);
        }

        lock (counting)
        {
            seconds++;
            foreach (var player in ServiceLocator.Resolve<InstancesManager<PlayerEntity>>().Instances)
            {
                if (player is { IsAlive.Value: true, IsSpawningIn.Value: false })
                    Of(weapons, WeaponOf(player)).Seconds++;
            }
        }
    }

    private static string WeaponOf(PlayerEntity player) => player.WeaponManager.WeaponAbility.Value!.AssetName;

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
