using Borvane.Engine;
using Borvane.Game.Abilities;
using Borvane.Game.Bots;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Network;
using Borvane.Protocol.Assets;
using WQZ;

namespace Borvane.Tests.Game;

public sealed class BotTests
{
    // Open ground in the middle of the village.
    private static readonly Vector3 Here = new(0, 0, -26);

    [Fact]
    public void Bots_find_and_fight_each_other_and_dead_ones_are_replaced()
    {
        using var match = new GameMatch(clients: 0, bots: 8);
        var names = new HashSet<string?>();
        match.RunUntil(
            () =>
            {
                names.UnionWith(Bots(match).Select(bot => bot.PlayerName.Value));
                return names.Count >= 12;
            },
            atMost: 240);

        Assert.Contains(Bots(match), bot => bot.KillCount.Value > 0);
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void Villagers_run_around_and_attack_nobody()
    {
        using var match = new GameMatch(clients: 0, bots: 8);
        var bots = Bots(match);
        match.Server.Run(() => bots.ForEach(bot => bot.BotBehaviour.Initialize(0, "villager", BotBehaviourType.Npc)));
        match.Run(0.1);
        var places = bots.ConvertAll(bot => bot.Position);
        var health = bots.ConvertAll(bot => bot.Health.Value);
        var travelled = new float[bots.Count];
        for (var second = 0; second < 24; second++)
        {
            match.Run(1);
            for (var i = 0; i < bots.Count; i++)
            {
                travelled[i] += Vector3.Distance(places[i], bots[i].Position);
                places[i] = bots[i].Position;
            }
        }

        Assert.All(travelled, metres => Assert.InRange(metres, 40, 110));
        Assert.Equal(health, bots.ConvertAll(bot => bot.Health.Value));
    }

    [Theory]
    [InlineData(true, 3)]
    [InlineData(false, 0.4)]
    public void A_bot_fires_only_at_enemies_that_it_sees(bool isOpen, double seconds)
    {
        using var match = new GameMatch(clients: 0, bots: 2);
        match.Run(2);
        var bots = Bots(match);

        // Bots are timid at first, and look for a fight only after some time without one.
        for (var second = 0; second < 24; second++)
        {
            bots[0].Position = new(-40, 0, -26);
            bots[1].Position = new(40, 0, -26);
            match.Run(1);
        }

        (bots[0].Position, bots[1].Position) = match.Server.Run(() => FindPlaces(match.Server, isOpen));
        bots.ForEach(bot => bot.BotBehaviour.ResetInputImmediate());

        var hasFired = false;
        for (var time = 0.0; time < seconds; time += 0.05)
        {
            match.Run(0.05);
            hasFired |= bots.Exists(bot => bot.BotBehaviour.IsAttacking);
        }

        Assert.Equal(isOpen, hasFired);
    }

    [Theory]
    [InlineData(CharacterActions.None, false)]
    [InlineData(CharacterActions.Attack, true)]
    public void A_bot_notices_distant_shooters_who_miss_it(CharacterActions actions, bool isNoticed)
    {
        using var match = new GameMatch(clients: 1, bots: 1);
        var shooter = match.Play(0);
        match.Run(3);
        var bot = Bots(match).Single();
        var mind = bot.Get<BotMind>()!;
        var hasNoticed = false;
        for (var i = 0; i < 10; i++)
        {
            match.Place(shooter, Here);
            bot.Position = Here + Vector3.UnitX * 8.5f;
            shooter.PlayerInput.Set(Vector2.Zero, Here + new Vector3(8.5f, 0, 1.5f), i % 2 == 0 ? actions : CharacterActions.None);
            match.Run(0.1);
            hasNoticed |= mind.IsEnemyInSight;
        }

        Assert.Equal(bot.MaxHealth.Value, bot.Health.Value);
        Assert.Equal(isNoticed, hasNoticed);
    }

    [Fact]
    public void A_bot_stops_firing_at_players_who_have_left()
    {
        using var match = new GameMatch(clients: 1, bots: 1);
        var leaves = match.Play(0);
        var onServer = match.OnServer(leaves);
        var bot = Bots(match).Single();

        // The bot is timid at first.
        match.RunUntil(
            () =>
            {
                match.Server.Run(() => onServer.SetAttributeValue(onServer.HealthAttribute, onServer.MaxHealth.Value));
                onServer.Position = Here;
                bot.Position = Here + Vector3.UnitX * 4;
                return bot.BotBehaviour.IsAttacking;
            },
            atMost: 90);
        match.Clients[0].Run(() => NetworkManager.Instance!.Client.Stop());
        match.RunUntil(() => !onServer.IsSpawned);
        match.Run(0.5);

        Assert.Equal((null, false), (bot.Get<BotMind>()!.Enemy, bot.BotBehaviour.IsAttacking));
    }

    [Fact]
    public void A_respawned_bot_does_not_count_as_hurt()
    {
        using var match = new GameMatch(clients: 1, bots: 1);
        var far = match.Play(0);
        match.Run(2);
        var bot = Bots(match).Single();
        match.Server.Run(() =>
        {
            bot.SetAttributeValue(bot.MaxArmourAttribute, 900);
            bot.SetAttributeValue(bot.ArmourAttribute, 900);
        });
        match.Run(0.5);
        match.Server.Run(bot.ServerCmdKillSelf);
        match.RunUntil(() => !bot.IsSpawned);
        match.RunUntil(() => bot.IsSpawned);

        // Hurt bots see farther. In its new life the bot isn't hurt, so it must not see the enemy.
        match.Place(far, Here);
        bot.Position = Here + Vector3.UnitX * 12;
        match.Run(0.5);
        Assert.False(bot.Get<BotMind>()!.IsEnemyInSight);
    }

    [Fact]
    public void The_nearest_enemy_is_alive_and_in_range_and_stunned_bots_find_none()
    {
        using var match = new GameMatch(clients: 0, bots: 4);
        match.Run(2);
        var bots = Bots(match);
        match.Server.Run(() =>
        {
            for (var i = 0; i < bots.Count; i++)
            {
                bots[i].Get<BotMind>()!.IsEnabled = false;
                bots[i].Position = Here + Vector3.UnitX * i * 2;
            }

            bots[1].ServerCmdKillSelf();
        });
        match.Run(0.2);

        var brain = bots[0].BotBehaviour;
        Assert.Same(bots[2], Nearest());
        match.Server.Run(() =>
        {
            bots[2].Position = Here + Vector3.UnitX * 21;
            bots[3].Position = Here + Vector3.UnitX * 20;
        });
        Assert.Null(Nearest());

        bots[3].Position = Here + Vector3.UnitX * 19;
        match.Server.Run(() => brain.CastAtPlayer(bots[3].BotBehaviour, 0, BotAbilityType.Weapon));
        Assert.Equal((true, bots[3].Position), (brain.IsAttacking, brain.GetAttackPosition()));
        match.Server.Run(() => bots[0].AbilitySystemCharacter.ApplyOwn(match.Server.Assets.Get<GameplayEffectScriptableObject>("stunned")));
        match.Run(0.1);
        Assert.Null(Nearest());
        match.Server.Run(() => brain.CastForward(BotAbilityType.Weapon, 1));
        Assert.False(brain.IsAttacking);

        PlayerEntity? Nearest() => match.Server.Run(() => brain.TryGetNearestEnemy(out var enemy) ? enemy.PlayerEntity : null);
    }

    [Theory]
    [InlineData("dodge_roll")]
    [InlineData("dash")]
    [InlineData("charge")]
    [InlineData("flying_kick")]
    public void Bots_use_the_movement_abilities_of_their_heroes_in_a_fight(string ability)
    {
        using var match = new GameMatch(clients: 0);
        CharacterStatValue[] stats = [new() { Name = "MovementSpeed", Value = 5 }, new() { Name = "MaxHealth", Value = 5 }];
        match.Server.Run(() =>
        {
            for (var i = 0; i < 4; i++)
            {
                var hero = new CharacterDynamicData { HeroAbilityId = ability, StatValues = { stats } };
                ServiceLocator.Resolve<BorvanePlayerSpawner>().SpawnBot(i, new() { CharacterDynamicData = hero });
            }
        });
        var bots = Bots(match);
        match.RunUntil(() => Heal() || bots.Exists(bot => bot.IsMovementAbilityActive.Value), atMost: 60);

        // Keeps the bots alive and together, but weak enough to have a reason to flee.
        bool Heal() => match.Server.Run(() =>
        {
            foreach (var bot in bots.Where(bot => Vector3.Distance(bot.Position, Here) > 10))
                bot.Position = Here + Vector3.UnitX * bots.IndexOf(bot) * 2;

            foreach (var bot in bots.Where(bot => bot.Health.Value < 30))
                bot.SetAttributeValue(bot.HealthAttribute, 60);

            return false;
        });
    }

    [Fact]
    public void The_last_two_bots_find_each_other()
    {
        using var match = new GameMatch(clients: 0, bots: 2);
        match.Run(2);
        var bots = Bots(match);
        match.Server.Run(() => (bots[0].Position, bots[1].Position) = (new(-40, 0, -26), new(40, 0, -26)));
        match.RunUntil(() => bots.Exists(bot => bot.BotBehaviour.IsAttacking), atMost: 60);
    }

    [Fact]
    public void Bots_look_for_distant_human_players_only_after_the_first_round()
    {
        using var match = new GameMatch(clients: 1, bots: 1);
        match.Place(match.Play(0), new(40, 0, -26));
        var bot = Bots(match)[0];
        var mind = bot.Get<BotMind>()!;
        match.Server.Run(() => bot.Position = new(-40, 0, -26));
        for (var second = 0; second < 22; second++)
        {
            match.Run(1);
            Assert.Null(mind.Trail);
        }

        match.Server.Run(() => ServiceLocator.Resolve<IShrinkingRing>().Round.Value = 2);
        match.RunUntil(() => mind.Trail is not null, atMost: 2);
    }

    [Fact]
    public void Bots_throw_their_gadgets_at_their_enemies()
    {
        using var match = new GameMatch(clients: 0, bots: 2);
        match.Run(2);
        var bots = Bots(match);
        match.RunUntil(
            () =>
            {
                match.Server.Run(() => bots.ForEach(bot => bot.SetAttributeValue(bot.HealthAttribute, bot.MaxHealth.Value)));
                bots[0].Position = Here;
                bots[1].Position = Here + Vector3.UnitX * 5;
                return bots.Exists(bot => bot.IsThrowingGadget.Value);
            },
            atMost: 60);
    }

    [Fact]
    public void A_seed_always_gives_the_same_match()
    {
        Assert.Equal(Play(), Play());

        static List<Vector3> Play()
        {
            using var match = new GameMatch(clients: 0, bots: 8);
            match.Run(25);
            return Bots(match).ConvertAll(bot => bot.Position);
        }
    }

    /// <summary>Finds two places 5 m apart, with or without an obstacle between them.</summary>
    private static (Vector3 One, Vector3 Other) FindPlaces(World world, bool isOpen)
    {
        while (true)
        {
            var one = new Vector3(world.Random.Range(-50f, 50f), 0, world.Random.Range(-50f, 50f));
            var other = one + new Vector3(5, 0, 0);
            if (world.Navigation!.NearestPoint(one, 0.1f, out _)
                && world.Navigation.NearestPoint(other, 0.1f, out _)
                && isOpen != world.Shapes.SphereCast(one + Vector3.UnitY, Vector3.UnitX, isOpen ? 1 : 0, 5, Layer.Mask.Environment, out _))
                return (one, other);
        }
    }

    private static List<PlayerEntity> Bots(GameMatch match) =>
        match.Server.Run(() => ServiceLocator.Resolve<MatchSessionModel>().PlayersInMatch.Where(player => !player.IsHumanPlayer).ToList());
}
