using Borvane.Engine;
using Borvane.Network;

namespace Borvane.Tests.Network;

public sealed class NetworkSceneTests
{
    private static readonly SceneTemplate Square = Make("Square");

    [Fact]
    public void Objects_of_a_networked_scene_share_their_state_with_all_clients_in_it()
    {
        using var match = new TestMatch(clients: 1, roundTrip: 60, templates: [Probe.Thing], scenes: [Square]);
        match.Server.World.Run(() => match.Server.Scenes.LoadForAll("Scenes/Square", ReplaceScenes.Online));
        match.RunUntil(() => match.Server.Objects.Spawned.Count == 1);
        var fountain = Fountain(match.Server);
        match.Server.World.Run(() => fountain.Number.Value = 9);
        match.AddClient();
        match.Run(1);

        foreach (var client in match.Clients)
            Assert.Equal(9, TestMatch.On<Probe>(client, fountain).Number.Value);

        Assert.Equal("started", fountain.Steps[0]);
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void A_scene_loaded_for_some_clients_is_not_sent_to_others()
    {
        using var match = new TestMatch(clients: 2, templates: [Probe.Thing], scenes: [Square]);
        match.Server.World.Run(() => match.Server.Scenes.LoadFor([match.Server.Server.Clients[1]], "Square"));
        match.RunUntil(() => match.Clients[1].Objects.Spawned.Count == 1);
        match.AddClient();
        match.Run(1);

        Assert.Equal([0, 1, 0], match.Clients.Select(client => client.Objects.Spawned.Count));
    }

    [Fact]
    public void A_client_that_enters_a_scene_does_not_affect_the_others_in_it()
    {
        using var match = new TestMatch(clients: 2, scenes: [Square]);
        match.Server.World.Run(() => match.Server.Scenes.LoadFor([match.Server.Server.Clients[1]], "Square"));
        match.RunUntil(() => match.Clients[1].Objects.Spawned.Count == 1);
        var fountain = Fountain(match.Server);
        match.Server.World.Run(() => match.Server.Scenes.LoadFor([match.Server.Server.Clients[0]], "Square"));
        for (var i = 0; i < 20; i++)
        {
            match.Server.World.Run(() => fountain.Set.Add(i));
            match.Run(1 / 30.0);
        }

        foreach (var client in match.Clients)
            Assert.Equal(fountain.Set, Fountain(client).Set);
    }

    [Fact]
    public void A_networked_scene_replaces_the_previous_one_on_server_and_clients()
    {
        using var match = new TestMatch(clients: 2, roundTrip: 50, scenes: [Square, Make("Garden"), Make("Harbour")]);
        var presence = new List<string>();
        match.Server.Scenes.PresenceChanged += (scene, connection, added) => presence.Add($"{scene} {connection.ClientId} {added}");
        Probe? last = null;
        foreach (var name in (string[])["Square", "Garden", "Harbour", "Square"])
        {
            match.Server.World.Run(() => match.Server.Scenes.LoadForAll(name, ReplaceScenes.Online));
            match.Run(0.5);
            var fountain = Fountain(match.Server);
            match.Server.World.Run(() => fountain.Number.Value = 5);
            match.Run(0.5);

            Assert.Equal(name, fountain.Object.Scene!.Name);
            Assert.All(match.Clients, client => Assert.Equal((name, 5), (Fountain(client).Object.Scene!.Name, Fountain(client).Number.Value)));
            if (last is not null)
                Assert.Equal(["server stop -1 active False", "network stop"], last.Steps[^2..]);

            last = fountain;
        }

        Assert.Equal(["Square 0 True", "Square 1 True", "Square 0 False", "Square 1 False", "Garden 0 True"], presence[..5]);
        Assert.Equal(14, presence.Count);
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void A_scene_that_stays_loaded_after_a_match_works_in_the_next_one()
    {
        using var match = new TestMatch(clients: 1, templates: [Probe.Thing], scenes: [Square]);
        for (var round = 0; round < 2; round++)
        {
            match.Server.World.Run(() => match.Server.Scenes.LoadForAll("Square", ReplaceScenes.Online));
            match.RunUntil(() => match.Clients[0].Objects.Spawned.Count == 1);

            match.Server.World.Run(match.Server.Server.Stop);
            match.RunUntil(() => match.Clients[0].Client.State == LocalConnectionState.Stopped);
            match.Server.World.Run(() => match.Server.Server.Start(7000));
            match.Clients[0].World.Run(() => match.Clients[0].Client.Start("server", 7000));
            match.RunUntil(() => match.Server.Server.Clients.Count == 1);
        }

        Assert.Empty(match.Errors);
    }

    [Fact]
    public void A_client_that_gets_several_scenes_at_once_ends_in_the_last_one()
    {
        using var match = new TestMatch(clients: 1, scenes: [Square, Make("Garden")]);
        foreach (var name in (string[])["Square", "Garden", "Square"])
        {
            match.Server.World.Run(() => match.Server.Scenes.LoadForAll(name, ReplaceScenes.Online));
            // The client hangs for a moment.
            for (var frame = 0; frame < 10; frame++)
                match.StepServer();
        }

        match.Run(0.5);

        var client = match.Clients[0];
        Assert.Equal(["Square"], client.World.Scenes.Loaded.Select(scene => scene.Name));
        Assert.False(Fountain(client).Object.IsDestroyed);
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void A_server_only_unloads_scenes_that_it_has_loaded()
    {
        using var match = new TestMatch(clients: 1, scenes: [Square, Make("Home")]);
        var client = match.Clients[0];
        client.World.Run(() => client.World.Scenes.Load("Home"));
        match.Server.World.Run(() => match.Server.Scenes.LoadFor([], "Home"));
        match.Run(0.5);
        match.Server.World.Run(() => match.Server.Scenes.LoadForAll("Square", ReplaceScenes.Online));
        match.Run(0.5);

        Assert.Equal(["Home", "Square"], client.World.Scenes.Loaded.Select(scene => scene.Name).Order());
    }

    [Fact]
    public void A_scene_that_finishes_loading_after_the_server_has_stopped_spawns_nothing()
    {
        using var match = new TestMatch(clients: 0, scenes: [Square]);
        match.Server.World.Run(() =>
        {
            match.Server.Scenes.LoadForAll("Square", ReplaceScenes.Online);
            match.Server.Server.Stop();
        });
        match.Run(0.5);

        var fountain = match.Server.World.Scenes.Find("Square")!.Objects.Single().Get<Probe>()!;
        Assert.Equal(["started"], fountain.Steps);
    }

    private static SceneTemplate Make(string name) => new(name, scene =>
    {
        var fountain = scene.Place("fountain");
        fountain.Add(new NetworkObject { ReturnsToPool = false });
        fountain.Add(new Probe());
    });

    private static Probe Fountain(NetworkManager peer) => (Probe)peer.Objects.Spawned.Values.Single().Components[0];
}
