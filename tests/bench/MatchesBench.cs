using System.Diagnostics;
using Borvane.Animation;
using Borvane.Client.Match.Characters;
using Borvane.Client.Match.Weapons;
using Borvane.Client.Ui.Pictures;
using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Network;
using Borvane.Tests;
using WQZ;

namespace Borvane.Bench;

/// <summary>
/// Plays whole matches one after the other on one server, with two people among the bots. Measures whether they end and how, how
/// long nothing happens in between, and what they cost.
/// </summary>
public sealed class MatchesBench : Bench
{
    private const int People = 2;
    private const int WarmUp = 5;
    private const double LongestMatch = 900;

    /// <summary>The distance in metres at which the two people start to fire.</summary>
    private const float Sight = 12;

    private readonly Series minutes = new();
    private readonly Series lulls = new();
    private readonly Series gaps = new();
    private readonly Series peopleSeconds = new();
    private readonly Series peoplePlaces = new();
    private readonly Pause lull = new();
    private readonly Pause gap = new();
    private readonly Dictionary<PlayerEntity, bool> hurtByRing = [];
    private double begin;
    private int deaths;
    private int deathsByRing;
    private int wrongPlaces;
    private int stuck;
    private long serverTime;

    public override string Name => "matches";

    public override void Run(BenchOptions options)
    {
        var count = (int)options.Get("count", 40);
        CreateAllModels();
        using var matches = new WholeMatches();
        var clients = Enumerable.Range(0, People).Select(_ => matches.AddClient()).ToArray();
        matches.Server.Run(() => WatchDamage(matches));
        var finished = 0;
        var memory = 0L;
        for (; finished < count && Play(matches, clients); finished++)
        {
            if (finished == Math.Min(WarmUp, count - 1) - 1)
                memory = GC.GetTotalMemory(forceFullCollection: true);
        }

        var growth = (GC.GetTotalMemory(forceFullCollection: true) - memory) / 1024.0 / Math.Max(1, finished - WarmUp);
        Print("matches.finished", finished, atLeast: count);
        Print("match.minutes_median", minutes.Median, atLeast: 4, atMost: 6);
        Print("lull.seconds_p90", lulls.Percentile(90), atMost: 40);
        Print("elimination.gap_seconds_p90", gaps.Percentile(90), atMost: 75);
        Print("people.seconds_median", peopleSeconds.Median);
        Print("people.place_mean", peoplePlaces.Mean);
        Print("deaths.by_ring_percent", 100.0 * deathsByRing / Math.Max(1, deaths), atMost: 25);
        Print("places.wrong", wrongPlaces, atMost: 0);
        Print("clients.stuck", stuck, atMost: 0);
        Print("memory.growth_kb_per_match", growth, atMost: 10);
        Print("match.core_seconds", Stopwatch.GetElapsedTime(0, serverTime).TotalSeconds / Math.Max(1, finished));
    }

    /// <summary>
    /// Creates all heroes, weapons and animations in advance. They are created when they are first seen, and cached for the rest
    /// of the program. The last of them may come after forty matches, and would look like a leak.
    /// </summary>
    private static void CreateAllModels()
    {
        foreach (var hero in HeroModels.Names)
        {
            FighterPictures.FindBust(hero);
            FighterPictures.FindFigure(hero);
        }

        foreach (var family in Guns.FamilyNames)
        {
            foreach (var rarity in Enum.GetValues<WeaponRarity>())
                FighterPictures.FindGun(family, rarity);
        }

        var pose = new BonePose[HeroModels.Find(HeroModels.Names.First())!.Skeleton!.Bones.Length];
        var clips = new List<(AnimationClip Base, AnimationClip? Clip)>();
        CharacterAnimations.OneHanded.GetOverrides(clips);
        CharacterAnimations.TwoHanded.GetOverrides(clips);
        foreach (var (own, other) in clips)
            (other ?? own).Sample(0, pose);
    }

    /// <summary>Records whether the last damage to each player came from the ring, which is then the cause of its death.</summary>
    private void WatchDamage(WholeMatches matches) => World.Current.Assets.Get<DamageEvent>("damage_event").OnServerTrigger += hit =>
    {
        if (hit.Target?.Get<PlayerEntity>() is not { } player)
            return;

        var isRing = hit.Data is ShrinkingRingData;
        hurtByRing[player] = isRing;
        if (!isRing)
            lull.End(matches.Time);
    };

    private bool Play(WholeMatches matches, World[] clients)
    {
        if (!RunWhile(matches, clients, () => matches.State != ServerMatchState.InGame, 120))
            return false;

        begin = matches.Time;
        lull.Begin(begin);
        gap.Begin(begin);
        var characters = clients.Select(client => CharacterOf(client, matches.Session)).ToArray();
        var places = new Dictionary<PlayerEntity, (int Best, int Worst)>();
        RunWhile(matches, clients, () => matches.State == ServerMatchState.InGame && RecordDeaths(matches, places), LongestMatch);
        if (matches.State != ServerMatchState.EndGame)
            return false;

        // The last player dies in the same frame in which the match ends.
        RecordDeaths(matches, places);
        RecordEnd(matches);
        RunWhile(matches, clients, () => true, 1);
        wrongPlaces += clients.Where((client, i) => !IsPlaceRight(client, characters[i], places)).Count();
        foreach (var client in clients)
            matches.Leave(client);

        if (!RunWhile(matches, clients, () => matches.State != ServerMatchState.WaitingForPlayers, 120))
            return false;

        RunWhile(matches, clients, () => true, 3);

        // It would keep the objects of the last match in memory.
        hurtByRing.Clear();
        foreach (var client in clients)
        {
            stuck += StraightIntoMatch.In(client) is null ? 1 : 0;
            matches.Enter(client);
        }

        return true;
    }

    private bool RecordDeaths(WholeMatches matches, Dictionary<PlayerEntity, (int Best, int Worst)> places)
    {
        var session = matches.Session;

        // The order of players who die in the same frame is unknown.
        var best = session.PlayersInMatch.Count(player => player.IsAlive.Value) + 1;
        var worst = best - 1 + session.PlayersInMatch.Count(player => !player.IsAlive.Value && !places.ContainsKey(player));
        foreach (var player in session.PlayersInMatch)
        {
            if (player.IsAlive.Value || !places.TryAdd(player, (best, worst)))
                continue;

            deaths++;
            deathsByRing += hurtByRing.GetValueOrDefault(player) ? 1 : 0;
            gap.End(matches.Time);
            if (player.IsHumanPlayer)
                RecordPerson(matches, best);
        }

        return true;
    }

    private void RecordEnd(WholeMatches matches)
    {
        lull.End(matches.Time);
        gap.End(matches.Time);
        lulls.Add(lull.Longest);
        gaps.Add(gap.Longest);
        minutes.Add((matches.Time - begin) / 60);
        if (matches.Session.PlayersInMatch.Any(player => player is { IsAlive.Value: true, IsHumanPlayer: true }))
            RecordPerson(matches, place: 1);
    }

    private void RecordPerson(WholeMatches matches, int place)
    {
        peopleSeconds.Add(matches.Time - begin);
        peoplePlaces.Add(place);
    }

    /// <summary>Returns the server's character of a client.</summary>
    private static PlayerEntity CharacterOf(World client, MatchSessionModel session)
    {
        var id = client.Run(() => NetworkManager.Instance!.Client.ClientId);
        return session.PlayersInMatch.Single(player => player.OwnerId == id);
    }

    /// <summary>
    /// Whether the client was shown the right place of its player. The expected one follows from the order of the deaths.
    /// </summary>
    private static bool IsPlaceRight(World client, PlayerEntity player, Dictionary<PlayerEntity, (int Best, int Worst)> places)
    {
        var shown = WholeMatches.SessionOf(client).ResultPosition.Value;
        var (best, worst) = places.GetValueOrDefault(player, (1, 1));
        return shown >= best && shown <= worst;
    }

    /// <summary>Steps all worlds while a condition holds. Returns false when it still held at the end of the time.</summary>
    private bool RunWhile(WholeMatches matches, World[] clients, Func<bool> condition, double atMost)
    {
        for (var end = matches.Time + atMost; condition(); matches.StepClients())
        {
            if (matches.Time >= end)
                return false;

            foreach (var client in clients)
                client.Run(Fight);

            var start = Stopwatch.GetTimestamp();
            matches.StepServer();
            serverTime += Stopwatch.GetTimestamp() - start;
        }

        return true;
    }

    /// <summary>Plays like a beginner: walks towards the centre, and fires at the nearest enemy.</summary>
    private static void Fight()
    {
        if (!ServiceLocator.TryResolve<PlayerManager>(out var players) || players.PlayerEntity.Value is not { IsAlive.Value: true } own
            || !ServiceLocator.TryResolve<IShrinkingRing>(out var ring))
            return;

        var enemy = ServiceLocator.Resolve<InstancesManager<PlayerEntity>>().Instances
            .Where(other => other != own && other.IsAlive.Value && Vector3.Distance(other.Position, own.Position) < Sight)
            .MinBy(other => Vector3.DistanceSquared(other.Position, own.Position));
        var way = ring.NextSafeZonePosition - own.Position;
        var steps = way.Length() > ring.NextRadius.Value / 2 ? Vector2.Normalize(new(way.X, way.Z)) : Vector2.Zero;
        var fires = enemy is not null && own.CurrentAmmo.Value >= 1 && World.Current.Clock.FrameCount % 20 < 10;
        var action = fires ? CharacterActions.Attack : own.CurrentAmmo.Value < 1 ? CharacterActions.Reload : CharacterActions.None;
        own.PlayerInput.Set(steps, enemy?.Position ?? own.Position + way, action);
    }

    /// <summary>Measures the longest time of a match in which something didn't happen.</summary>
    private sealed class Pause
    {
        private double since;

        public double Longest { get; private set; }

        public void Begin(double now)
        {
            since = now;
            Longest = 0;
        }

        /// <summary>To be called when it happens.</summary>
        public void End(double now)
        {
            Longest = Math.Max(Longest, now - since);
            since = now;
        }
    }
}
