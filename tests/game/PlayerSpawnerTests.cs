using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Network;
using Borvane.Protocol.Assets;
using Borvane.Protocol.Matchmaking;
using WQZ;

namespace Borvane.Tests.Game;

public sealed class PlayerSpawnerTests
{
    private const string UnknownHero = "unknown hero";

    private static BorvanePlayerSpawner Spawner => ServiceLocator.Resolve<BorvanePlayerSpawner>();

    private static MatchSessionModel Session => ServiceLocator.Resolve<MatchSessionModel>();

    [Fact]
    public void Players_spawn_in_all_areas_in_turn()
    {
        using var match = new GameMatch(clients: 1);
        var areas = match.Server.Assets.Get<PlayerSpawnAreaCollection>(MatchScenes.Map).DropAreas.Count;
        var places = new List<Vector3>();
        match.Server.Run(() =>
        {
            for (var i = 0; i < areas + 2; i++)
            {
                places.Add(SpawnBot(new()).Position);
                Spawner.SpawnSpectator(Client(0), "watcher", null);
            }
        });

        Assert.Equal(areas, places.Distinct().Count());
        Assert.Equal(places.Take(2), places.TakeLast(2));
        Assert.Single(match.Server.Run(() => Session.SpectatorsInMatch));
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void A_loadout_keeps_its_items_and_gets_defaults_for_the_rest()
    {
        using var match = new GameMatch(clients: 0);
        match.Server.Run(() =>
        {
            var hero = AnyHero(0);
            var other = AnyHero(1);
            var open = new PlayerLoadOutData();
            var named = new PlayerLoadOutData { CharacterItemId = hero };
            var whole = new PlayerLoadOutData { CharacterItemId = other, CharacterDynamicData = new() { HeroLevel = 7 } };
            SpawnBot(open);
            SpawnBot(named);
            SpawnBot(whole);

            Assert.NotEmpty(open.CharacterItemId);
            Assert.NotEmpty(open.CharacterDynamicData.StatValues);
            Assert.Equal(hero, named.CharacterItemId);
            Assert.Equal(1u, named.CharacterDynamicData.HeroLevel);
            Assert.Equal((7u, ""), (whole.CharacterDynamicData.HeroLevel, whole.CharacterDynamicData.HeroAbilityId));
        });
    }

    [Fact]
    public void Impossible_stat_points_are_ignored()
    {
        using var match = new GameMatch(clients: 0);
        match.Server.Run(() =>
        {
            CharacterStatValue[] claimed =
            [
                new() { Name = "MaxHealth", Value = 1e9f },
                new() { Name = "Immortality", Value = 1 },
                new() { Name = "Luck", Value = float.NaN },
                new() { Name = "MaxHealth", Value = 5 },
            ];
            var loadOut = new PlayerLoadOutData { CharacterItemId = AnyHero(0), CharacterDynamicData = new() { StatValues = { claimed } } };
            var character = SpawnBot(loadOut);

            Assert.Equal(
                [("MaxHealth", 10f), ("Luck", 1f), ("MaxArmour", 1f), ("MovementSpeed", 1f)],
                loadOut.CharacterDynamicData.StatValues.Select(stat => (stat.Name, stat.Value)));
            Assert.Equal(164, character.GetAttributeValue(character.MaxHealthAttribute));
        });
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void A_character_that_fails_to_spawn_does_not_affect_the_others()
    {
        using var match = new GameMatch(clients: 2);
        match.Server.Run(() =>
        {
            Spawner.SpawnBot(0, new() { CharacterItemId = UnknownHero });
            Spawner.SpawnPlayer(new() { CharacterItemId = UnknownHero }, Client(0), "one");
            Spawner.SpawnPlayer(new(), Client(1), "other");
            Spawner.SpawnBot(1, new());
        });
        match.Run(0.5);

        Assert.Equal(2, match.Server.Run(() => Session.PlayersInMatch.Count));
        Assert.Equal([1], match.Server.Run(() => NetworkManager.Instance!.Server.Clients.Keys.ToArray()));
        Assert.All(match.Errors, trouble => Assert.Contains(UnknownHero, trouble));
    }

    [Fact]
    public void A_spectator_who_leaves_can_return_and_spectate_again()
    {
        using var match = new GameMatch(clients: 2);
        Assert.NotNull(match.Server.Run(() => Spawner.SpawnSpectator(Client(1), "watcher", null)));
        match.Clients[1].Run(() => NetworkManager.Instance!.Client.Stop());
        match.Run(1);

        Assert.Empty(match.Server.Run(() => Session.SpectatorsInMatch));
        Assert.NotNull(match.Server.Run(() => Spawner.SpawnSpectator(Client(0), "watcher", null)));
    }

    private static Connection Client(int id) => NetworkManager.Instance!.Server.Clients[id];

    private static string AnyHero(int number) =>
        ServiceLocator.Resolve<IItemRepository>().Values.OfType<CharacterItemData>().Where(hero => !hero.IsWip).ElementAt(number).Id;

    private static PlayerEntity SpawnBot(PlayerLoadOutData loadOut)
    {
        Spawner.SpawnBot(0, loadOut);
        return Session.PlayersInMatch[^1];
    }
}
