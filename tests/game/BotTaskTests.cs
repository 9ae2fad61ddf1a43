using System.Text;
using Borvane.Engine;
using Borvane.Game.Bots;
using Borvane.Game.Core;
using Borvane.Game.Items;
using Borvane.Game.Match.Maps;
using WQZ;

namespace Borvane.Tests.Game;

/// <summary>Runs small behaviour trees for a bot on open ground, with a passive enemy 4 m to the east.</summary>
public sealed class BotTaskTests : IDisposable
{
    private const string Enemy = """{ "type": "TryGetNearestEnemy", "SaveAs": "$enemy" }""";

    private static readonly Vector3 Here = new(0, 0, -26);

    private readonly GameMatch match = new(clients: 0, bots: 2);
    private readonly BotBehaviour bot;
    private readonly BotBehaviour other;
    private readonly TreeRunner tree;

    public BotTaskTests()
    {
        match.Run(2);
        var bots = match.Server.Run(() => ServiceLocator.Resolve<MatchSessionModel>().PlayersInMatch.Select(player => player.BotBehaviour).ToArray());
        bot = bots[0];
        other = bots[1];
        tree = new TreeRunner(bot);
        match.Server.Run(() =>
        {
            foreach (var mind in bots)
                mind.Get<BotMind>()!.IsEnabled = false;
        });
        Put(bot, Here);
        Put(other, Here + Vector3.UnitX * 4);
    }

    public void Dispose() => match.Dispose();

    [Fact]
    public void A_fleeing_bot_runs_until_it_is_far_enough_and_stops()
    {
        Begin(Enemy, """{ "type": "PlayerFlee", "target": "$enemy", "fledDistance": 9 }""");
        Run(0.1);
        Assert.Equal(9 + 2 + bot.MovementAgent.StoppingDistance, Vector3.Distance(bot.MovementAgent.Destination, other.Position), 0.1f);

        Run(4);
        Assert.InRange(Vector3.Distance(bot.Position, other.Position), 9, 9.5f);
        Assert.False(bot.MovementAgent.HasPath);
    }

    [Fact]
    public void A_fleeing_bot_also_runs_towards_the_centre_of_the_ring()
    {
        Begin(Enemy, """{ "type": "PlayerFleeWithinSafeZone", "target": "$enemy", "TargetToAgentMagnitude": 1, "AgentToCurrentRingPosMagnitude": 3 }""");
        var ring = bot.ShrinkingRingCurrentPosition;
        Put(other, Here + Vector3.Normalize(Here - ring) * 4);

        Run(0.1);

        Assert.Equal(4, Vector3.Distance(bot.MovementAgent.Destination, bot.Position), 0.3f);
        Run(5);
        Assert.InRange(Vector3.Distance(bot.Position, ring), 0, Vector3.Distance(Here, ring) - 5);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_bot_stops_firing_when_its_target_has_been_hidden_for_a_whole_second(bool reappears)
    {
        // The bot gets no ammunition, as a hit would reveal the hidden target.
        match.Server.Run(() => bot.PlayerEntity.SetAttributeValue(bot.PlayerEntity.AmmoAttribute, 0));
        var bush = match.MiddleOf<Bush>();
        Put(bot, bush + Vector3.UnitX * 4);
        Put(other, bush + Vector3.UnitX * 8);
        Begin(Enemy, """{ "type": "CastAtPlayer", "Target": "$enemy", "BotAbilityType": "Weapon", "FiringDuration": 20 }""");
        Run(0.5);
        Assert.Equal((true, other.Position), (bot.IsAttacking, bot.GetAttackPosition()));

        Put(other, bush);
        Run(0.7);
        if (reappears)
        {
            Put(other, bush + Vector3.UnitX * 8);
            Run(0.3);
            Put(other, bush);
            Run(0.7);
        }

        Assert.True(bot.IsAttacking);
        Run(0.6);
        Assert.False(bot.IsAttacking);
    }

    [Fact]
    public void A_bot_searches_a_hidden_target_where_it_was_last_seen()
    {
        Begin(Enemy, """{ "type": "SeekToTarget", "Target": "$enemy", "KeepDistance": 1 }""");
        var seen = Here + Vector3.UnitX * 8;
        Put(other, seen);
        Run(0.3);
        match.Server.Run(() => match.Server
            .Place(new SceneObject("thicket") { Layer = Layer.Bush, Position = seen })
            .Add(new SphereShape { Radius = 6, IsTrigger = true }));
        Run(0.2);
        Put(other, seen + Vector3.UnitZ * 4);
        Run(4);

        Assert.InRange(Vector3.Distance(bot.Position, seen), 0, 1.5f);
        Assert.False(bot.MovementAgent.HasPath);
    }

    [Fact]
    public void A_wandering_bot_rests_when_it_reaches_cover()
    {
        var bush = match.MiddleOf<Bush>();
        Put(bot, bush);
        match.Run(0.2);
        Begin("""{ "type": "PlayerWander", "IdleInCoverDuration": 2, "minWanderDistance": 30, "maxWanderDistance": 20 }""");

        Run(1.8);
        Assert.Equal(0, Vector3.Distance(bush, bot.Position), 0.05f);

        Run(0.4);
        Assert.True(bot.MovementAgent.HasPath);
        Assert.InRange(Vector3.Distance(bot.MovementAgent.Destination, bush), 14, 26);
    }

    /// <summary>A narrow projectile may get through where a wide one doesn't.</summary>
    [Theory]
    [InlineData(1.5f, true, true)]
    [InlineData(0.6f, true, false)]
    [InlineData(0, false, false)]
    public void A_bot_fires_only_if_its_projectile_fits_past_the_obstacles(float aside, bool thin, bool wide)
    {
        match.Server.Run(() => match.Server
            .Place(new SceneObject("post") { Layer = Layer.Environment, Position = Here + new Vector3(2, 0, aside) })
            .Add(new BoxShape { Size = new(0.2f, 6, 0.8f) }));

        Assert.Equal((thin, wide), (Fires("PhysicsRaycast", ""), Fires("PhysicsRaycastWithWidth", """, "ProjectileWidth": 0.6""")));

        bool Fires(string condition, string width)
        {
            Begin(
                Enemy,
                $$"""{ "type": "{{condition}}", "Target": "$enemy", "AgentRadius": 0.5{{width}} }""",
                """{ "type": "CastForward", "BotAbilityType": "Weapon", "Distance": 1, "FiringDuration": 1 }""");
            Run(0.1);
            return bot.IsAttacking;
        }
    }

    /// <summary>Each tree makes the bot aim at a position that contains the measured number.</summary>
    [Theory]
    [InlineData("""
        { "type": "TryGetNearestHealthCollectible", "SaveAs": "$kit" },
        { "type": "GetDistanceToCollectible", "BotBehaviourA": "$Self", "CollectibleA": "$kit", "SaveAs": "$found" }
        """, 3)]
    [InlineData("""
        { "type": "TryGetNearestArmourCollectible", "SaveAs": "$kit" },
        { "type": "GetDistanceToCollectible", "BotBehaviourA": "$Self", "CollectibleA": "$kit", "SaveAs": "$found" }
        """, 5)]
    [InlineData("""
        { "type": "TryGetNearestWeaponCollectible", "SaveAs": "$kit" },
        { "type": "GetDistanceToCollectible", "BotBehaviourA": "$enemy", "CollectibleA": "$kit", "SaveAs": "$found" }
        """, 2)]
    [InlineData("""{ "type": "GetTargetHealthPercentage", "Target": "$enemy", "SaveAs": "$found" }""", 0.5f)]
    [InlineData("""{ "type": "GetTargetArmourPercentage", "Target": "$enemy", "SaveAs": "$found" }""", 0.25f)]
    public void Tasks_that_measure_something_save_the_right_value(string measure, float expected)
    {
        match.Server.Run(() =>
        {
            foreach (var thing in ServiceLocator.Resolve<InstancesManager<Collectible>>().Instances.ToArray())
                thing.Network!.Objects.Despawn(thing.Object);

            Drop("data_collectible_small_health", 3);
            Drop("data_collectible_small_armour", 5);
            Drop("data_collectible_shotgun_sawedoff_common", 6);
            var body = other.PlayerEntity;
            body.SetAttributeValue(body.HealthAttribute, body.MaxHealth.Value * 0.5f);
            body.SetAttributeValue(body.ArmourAttribute, body.MaxArmour.Value * 0.25f);
        });
        match.Run(0.1);
        Begin(Enemy, measure, """{ "type": "CastForward", "Distance": "$found", "FiringDuration": 1 }""");

        Run(0.1);

        Assert.Equal(expected, Vector3.Distance(bot.Position, bot.GetAttackPosition()), 0.02f);

        void Drop(string kind, float metres)
        {
            var place = Here + Vector3.UnitX * metres;
            var data = match.Server.Assets.Get<CollectibleData>(kind);
            ServiceLocator.Resolve<CollectibleSpawner>().DoSpawnCollectible(data, place, place, isFromSpawner: false, "");
        }
    }

    private void Put(BotBehaviour who, Vector3 place) => match.Server.Run(() => who.PlayerEntity.Object.Position = place);

    /// <summary>Starts a tree that runs these steps in sequence.</summary>
    private void Begin(params string[] steps)
    {
        var text = $$"""{ "type": "BotTree", "id": "tree", "Root": { "type": "Sequence", "Children": [{{string.Join(", ", steps)}}] } }""";
        var content = new AssetCatalogue(
            new AssetTypes(typeof(DataAsset).Assembly, typeof(BotTree).Assembly),
            new ContentFile("tree.json", () => Encoding.UTF8.GetBytes(text)));
        Assert.Empty(content.Check([]));
        using var library = new World(new WorldOptions { Content = content });
        var asset = library.Run(() => library.Assets.Get<BotTree>("tree"));
        match.Server.Run(() => tree.Begin(asset));
    }

    private void Run(double seconds)
    {
        for (var end = match.Time + seconds; match.Time < end;)
        {
            match.Server.Run(tree.Tick);
            match.Step();
        }
    }
}
