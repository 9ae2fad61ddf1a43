using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Game.Items;
using Borvane.Game.Match;
using Borvane.Network;
using WQZ;

namespace Borvane.Tests.Game;

/// <summary>Items on the map, and who picks them up.</summary>
public sealed class PickupTests
{
    private const string Shotgun = "data_collectible_shotgun_semiauto_rare";
    private const string Kit = "data_collectible_small_health";

    // Open ground in the middle of the village.
    private static readonly Vector3 Here = new(0, 0, -26);
    private static readonly Vector3 Aside = new(6, 0, -26);

    [Fact]
    public void A_player_next_to_a_weapon_picks_it_up_once_and_gets_it_loaded()
    {
        using var match = new GameMatch();
        var own = Join(match, 0, Aside);
        Drop(match, Shotgun, Here);
        match.Run(0.5);
        match.Place(own, Here);
        match.Run(1);
        Assert.Equal((Shotgun, true), Reached(match, 0));

        match.Run(1.5);
        Assert.Equal(("shotgun_semiauto_powerful", 2), (own.CurrentWeaponId, own.CharacterInventory.CurrentSelectedSlotIndex.Value));
        Assert.Equal(own.MaxAmmo.Value, own.CurrentAmmo.Value);
        Assert.Null(Reached(match, 0));

        var second = Drop(match, Shotgun, Here);
        match.Run(2.5);
        Assert.Equal((Shotgun, false), Reached(match, 0));
        Assert.True(second.IsSpawned);
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void With_two_weapons_the_current_one_is_dropped_next_to_the_player()
    {
        using var match = new GameMatch();
        var own = Join(match, 0, Here);
        Drop(match, Shotgun, Here);
        match.Run(2.5);
        Drop(match, "data_collectible_sniperrifle_awp_epic", Here);
        match.Run(2.5);

        var carried = own.CharacterInventory.GetAllItemsInInventory().Select(weapon => weapon!.AssetName);
        Assert.Equal(["pistol_semiautohandgun_normal", "sniperrifle_awp_zarvik"], carried);
        var fallen = Near(match, Here);
        Assert.Equal([Shotgun], fallen.Select(thing => thing.CollectibleData!.AssetName));
        Assert.Equal(1.5f, Vector3.Distance(Here, fallen[0].Position), 0.01f);
    }

    [Fact]
    public void A_kit_goes_to_the_first_player_who_needs_it()
    {
        using var match = new GameMatch(clients: 3);
        var first = Join(match, 0, Aside);
        var second = Join(match, 1, Aside);
        var healthy = Join(match, 2, Aside);
        match.Server.Run(() => Array.ForEach([first, second], player => SetHealth(match.OnServer(player), 50)));
        var thing = Drop(match, Kit, Here);
        foreach (var player in new[] { healthy, first, second })
        {
            match.Place(player, Here);
            match.Run(0.2);
        }

        // The first player leaves just before picking it up, so the second one has to wait for the full time.
        match.Run(0.5);
        Assert.Same(match.OnServer(first).ServerAbilitySystemCharacter, thing.GetCurrentCollector());
        match.Place(first, Aside);
        match.Run(0.8);
        Assert.True(thing.IsSpawned);
        match.Run(0.6);
        Assert.False(thing.IsSpawned);
        Assert.Equal((50, 75, healthy.MaxHealth.Value), (first.Health.Value, second.Health.Value, healthy.Health.Value));
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void A_player_who_dies_at_a_kit_does_not_block_it()
    {
        using var match = new GameMatch(clients: 2);
        var first = Join(match, 0, Aside);
        var second = Join(match, 1, Aside);
        match.Server.Run(() => Array.ForEach([first, second], player => SetHealth(match.OnServer(player), 50)));
        var thing = Drop(match, Kit, Here);
        match.Place(first, Here);
        match.Run(0.2);
        match.Place(second, Here);
        match.Run(0.2);
        match.Server.Run(() => match.OnServer(first).ServerCmdKillSelf());
        match.Run(0.1);

        Assert.Same(match.OnServer(second).ServerAbilitySystemCharacter, thing.GetCurrentCollector());
        match.RunUntil(() => !thing.IsSpawned, atMost: 2);
        Assert.Equal(75, match.OnServer(second).Health.Value);
    }

    [Fact]
    public void Dead_players_drop_their_items_in_a_circle_that_all_clients_see()
    {
        using var match = new GameMatch(clients: 2);
        var own = Join(match, 0, Here);
        match.Server.Run(() =>
        {
            match.OnServer(own).CharacterInventory.OnPickupWeapon(match.Server.Assets.Get<WeaponAbilityScriptableObject>("shotgun_semiauto_powerful"));
            match.OnServer(own).ServerCmdKillSelf();
        });
        match.Run(2);

        var left = Near(match, Here);
        Assert.Contains(Shotgun, left.Select(thing => thing.CollectibleData!.AssetName));
        Assert.All(left, thing => Assert.Equal(1.5f, Vector3.Distance(Here, thing.Position), 0.01f));
        Assert.All(left, thing => Assert.True(Vector3.Distance(thing.Position, On(match.Clients[1], thing).Position) < 0.01f));
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void A_map_has_the_configured_number_of_items_of_each_kind()
    {
        using var match = new GameMatch(clients: 0);
        match.Server.Run(() =>
        {
            var map = match.Server.Assets.Get<CollectibleSpawnAreaCollection>(MatchScenes.Map);
            for (var round = 0; round < 200; round++)
            {
                var draw = new CollectibleDraw(map.GlobalSpawnProperties, match.Server.Assets.Get<CollectibleData>("data_collectible_empty"));
                var drawn = map.DropAreas.SelectMany(draw.From).ToList();
                Assert.InRange(drawn.Count, map.DropAreas.Count / 2, map.DropAreas.Count * 3);
                Assert.All(map.GlobalSpawnProperties, limit => Assert.InRange(drawn.Count(limit.Collectibles.Contains), limit.Min, limit.Max));
            }
        });
    }

    [Fact]
    public void A_bot_picks_up_the_items_that_it_needs()
    {
        using var match = new GameMatch(clients: 0, bots: 1);
        match.Run(2);
        var bot = match.Server.Run(() => ServiceLocator.Resolve<MatchSessionModel>().PlayersInMatch[0]);
        match.Server.Run(() =>
        {
            bot.Position = Here;
            SetHealth(bot, 50);
        });
        var kit = Drop(match, Kit, Here + new Vector3(0, 0, 5));
        match.RunUntil(() => !kit.IsSpawned, atMost: 4);
        Assert.Equal(75, bot.Health.Value);
        match.RunUntil(() => bot.CurrentWeaponId != "pistol_semiautohandgun_normal", atMost: 60);
    }

    [Fact]
    public void A_bot_only_takes_weapons_that_are_better_than_the_one_in_its_hand()
    {
        using var match = new GameMatch(clients: 0, bots: 1);
        match.Run(2);
        var bot = match.Server.Run(() => ServiceLocator.Resolve<MatchSessionModel>().PlayersInMatch[0]);
        match.Server.Run(() =>
        {
            bot.Position = Here;
            bot.CharacterInventory.OnPickupWeapon(match.Server.Assets.Get<WeaponAbilityScriptableObject>("shotgun_semiauto_powerful"));
        });
        var rifle = Drop(match, "data_collectible_assaultrifle_fullauto_rare", Here + new Vector3(0, 0, 5));
        match.Run(4);
        Assert.True(rifle.IsSpawned);
    }

    [Fact]
    public void An_item_removed_while_it_falls_does_not_move_when_it_is_reused()
    {
        using var match = new GameMatch();
        var thrown = match.Server.Run(() =>
        {
            var kit = match.Server.Assets.Get<CollectibleData>(Kit);
            ServiceLocator.Resolve<CollectibleSpawner>().DoSpawnCollectible(kit, Here, Aside, isFromSpawner: false, "");
            return ServiceLocator.Resolve<InstancesManager<Collectible>>().Instances[^1];
        });
        match.Run(0.1);
        Assert.True(thrown.IsAnimating);
        match.Server.Run(() => NetworkManager.Instance!.Objects.Despawn(thrown.Object));
        match.Run(0.1);

        var place = match.Server.Run(() => match.Server.Navigation!.NearestPoint(Here, 1, out var ground) ? ground : Here);
        Assert.Same(thrown, Drop(match, Kit, place));
        match.Run(0.2);

        Assert.False(thrown.IsAnimating);
        Assert.Equal(0, Vector3.Distance(place, thrown.Position), 0.01f);
    }

    private static PlayerEntity Join(GameMatch match, int client, Vector3 place)
    {
        var own = match.Play(client);
        match.Place(own, place);
        match.Run(2);
        return own;
    }

    private static void SetHealth(PlayerEntity player, float health) => player.SetAttributeValue(player.HealthAttribute, health);

    private static (string, bool)? Reached(GameMatch match, int client) => match.Clients[client].Run<(string, bool)?>(() =>
        ServiceLocator.Resolve<PlayerManager>().OnCollectingCollectible.Value is { } reached
            ? (reached.CollectibleData.AssetName, reached.CanBeCollected)
            : null);

    private static Collectible Drop(GameMatch match, string kind, Vector3 place) => match.Server.Run(() =>
    {
        ServiceLocator.Resolve<CollectibleSpawner>().DoSpawnCollectible(match.Server.Assets.Get<CollectibleData>(kind), place, place, isFromSpawner: false, "");
        return ServiceLocator.Resolve<InstancesManager<Collectible>>().Instances[^1];
    });

    private static List<Collectible> Near(GameMatch match, Vector3 place) => match.Server.Run(() =>
        ServiceLocator.Resolve<InstancesManager<Collectible>>().Instances.Where(thing => Vector3.Distance(thing.Position, place) < 3).ToList());

    private static Collectible On(World client, Collectible thing) => client.Run(() =>
        NetworkManager.Instance!.Objects.Spawned[(short)thing.ObjectId].Get<Collectible>()!);
}
