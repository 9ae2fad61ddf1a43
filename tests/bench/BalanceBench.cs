using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;
using Borvane.Tests;
using WQZ;

namespace Borvane.Bench;

/// <summary>Lets bots fight for hours and tells which weapons and heroes win, for whoever tunes them.</summary>
public sealed class BalanceBench : Bench
{
    private readonly Dictionary<string, Record> weapons = [];
    private readonly Dictionary<HeroClass, Record> heroes = [];

    public override string Name => "balance";

    public override void Run(BenchOptions options)
    {
        using var match = new GameMatch(clients: 0, bots: 12);
        match.Server.Run(() => match.Server.Assets.Get<CharacterSettings>("character").KillEvent.OnServerTrigger += kill =>
        {
            if (kill.Caster?.Get<PlayerEntity>() is not { } winner || kill.Target?.Get<PlayerEntity>() is not { } loser)
                return;

            Of(weapons, WeaponOf(winner)).Kills++;
            Of(heroes, ClassOf(winner)).Kills++;
            Of(heroes, ClassOf(loser)).Deaths++;
        });
        for (var second = 0; second < options.Get("hours", 2) * 3600; second++)
        {
            match.Run(1);
            match.Server.Run(CountSecond);
        }

        foreach (var (weapon, record) in weapons.OrderBy(pair => pair.Value.KillsPerMinute))
            Print($"{weapon}.kills_per_minute", record.KillsPerMinute);

        Print("weapons.best_by_worst", weapons.Values.Max(record => record.KillsPerMinute) / weapons.Values.Min(record => record.KillsPerMinute), atMost: 2);
        foreach (var (heroClass, record) in heroes)
            Print($"{heroClass}.kills_per_death".ToLowerInvariant(), (double)record.Kills / record.Deaths, atLeast: 0.8, atMost: 1.25);
    }

    private void CountSecond()
    {
        foreach (var player in ServiceLocator.Resolve<InstancesManager<PlayerEntity>>().Instances)
            Of(weapons, WeaponOf(player)).Seconds++;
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

        public double KillsPerMinute => 60.0 * Kills / Seconds;
    }
}
