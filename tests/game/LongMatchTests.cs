using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Game.Items;
using Borvane.Network;
using WQZ;

namespace Borvane.Tests.Game;

/// <summary>Checks that long matches don't leak memory.</summary>
public sealed class LongMatchTests
{
    // Open ground in the middle of the village.
    private static readonly Vector3 Here = new(0, 0, -26);
    private static readonly Vector3 There = new(4, 0, -26);

    [Fact]
    public void Many_lives_do_not_leak_memory()
    {
        using var match = new GameMatch(clients: 2, isSeen: true);
        for (var life = 0; life < 5; life++)
            Live(match);

        var worlds = match.Clients.Prepend(match.Server).ToArray();
        var before = Array.ConvertAll(worlds, world => new Footprint(world));
        for (var life = 0; life < 10; life++)
            Live(match);

        Assert.All(worlds.Zip(before), pair => Assert.Empty(new Footprint(pair.First).Since(pair.Second, atLeast: 8)));
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void A_client_that_has_left_a_match_keeps_no_references_to_its_items()
    {
        using var match = new GameMatch(isSeen: true);
        match.Place(match.Play(0), Here);
        match.Run(3);
        var client = match.Clients[0];
        Assert.NotEqual(0, new Footprint(client).CountOf<Collectible>());

        match.RunUntil(() => client.Run(StraightIntoMatch.TryLeave));
        match.Run(1);
        Assert.Equal(0, new Footprint(client).CountOf<Collectible>());
    }

    /// <summary>Two players fight with all abilities until both are gone.</summary>
    private static void Live(GameMatch match)
    {
        PlayerEntity[] players = [match.Play(0, "id_item_hero_outlaw"), match.Play(1, "id_item_hero_bao")];
        match.Place(players[0], Here);
        match.Place(players[1], There);
        match.Run(2);
        CharacterActions[] all =
            [CharacterActions.Attack, CharacterActions.GadgetAbility, CharacterActions.HeroAbility, CharacterActions.Reload, CharacterActions.None];
        foreach (var actions in all)
        {
            players[0].PlayerInput.Set(Vector2.UnitY, There, actions);
            players[1].PlayerInput.Set(-Vector2.UnitY, Here, actions);
            match.Run(0.5);
        }

        match.Server.Run(() =>
        {
            // The last one has won and can't die any more, so it is removed.
            match.OnServer(players[0]).ServerCmdKillSelf();
            NetworkManager.Instance!.Objects.Despawn(match.OnServer(players[1]).Object);
        });
        match.RunUntil(() => !Array.Exists(players, player => player.IsSpawned));
        match.Server.Run(() =>
        {
            // Removes the items that the dead have dropped, which would stay for a while.
            var items = ServiceLocator.Resolve<InstancesManager<Collectible>>().Instances;
            while (items.Count > 0)
                NetworkManager.Instance!.Objects.Despawn(items[0].Object);
        });
        match.Run(5);
    }
}
