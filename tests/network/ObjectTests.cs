using Borvane.Engine;
using Borvane.Network;

namespace Borvane.Tests.Network;

public sealed class ObjectTests
{
    [Fact]
    public void An_object_starts_on_the_server_within_its_spawn_and_on_clients_with_its_values()
    {
        using var match = new TestMatch(clients: 2, roundTrip: 80, templates: [Probe.Thing]);
        var probe = Probe.Spawn(match, owner: match.Server.Server.Clients[1], before: probe => probe.Number.Value = 3, after: probe => probe.Number.Value = 4);

        Assert.Equal(["network", "server", "server owner 1"], probe.Steps);
        match.Run(0.5);

        var owned = TestMatch.On<Probe>(match.Clients[1], probe);
        Assert.Equal(["network 4", "client", "client owner 1", "started"], owned.Steps);
        Assert.Equal((true, false), (owned.IsOwner, TestMatch.On<Probe>(match.Clients[0], probe).IsOwner));
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void A_reused_object_starts_with_default_values()
    {
        using var match = new TestMatch(templates: [Probe.Thing]);
        for (var life = 0; life < 3; life++)
        {
            var probe = Probe.Spawn(match);
            match.Run(0.2);
            var shown = TestMatch.On<Probe>(match.Clients[0], probe);
            Assert.Equal((0, 0, 0, 0), (shown.Number.Value, shown.List.Count, shown.Set.Count, shown.Table.Count));

            match.Server.World.Run(() =>
            {
                probe.Number.Value = 7;
                probe.List.Add("a");
                probe.Set.Add(1);
                probe.Table[5] = "five";
            });
            match.Run(0.2);
            Assert.Equal((7, 1, 1, 1), (shown.Number.Value, shown.List.Count, shown.Set.Count, shown.Table.Count));

            shown.Steps.Clear();
            match.Server.World.Run(() => match.Server.Objects.Despawn(probe.Object));
            match.Run(0.2);
            Assert.Equal(["client stop", "network stop"], shown.Steps);
            Assert.False(shown.IsSpawned);
        }

        Assert.Empty(match.Errors);
    }

    [Fact]
    public void Ownership_can_change_and_objects_are_despawned_with_the_connection_of_their_owner()
    {
        using var match = new TestMatch(clients: 2, templates: [Probe.Thing]);
        var free = Probe.Spawn(match);
        var owned = Probe.Spawn(match, owner: match.Server.Server.Clients[0]);
        match.Run(0.2);
        match.Server.World.Run(() => match.Server.Objects.GiveOwnership(free.Object, match.Server.Server.Clients[1]));
        match.Run(0.2);
        Assert.True(TestMatch.On<Probe>(match.Clients[1], free).IsOwner);

        owned.Steps.Clear();
        match.Clients[0].World.Run(match.Clients[0].Client.Stop);
        match.Run(0.2);

        Assert.Equal(["server stop 0 active False", "network stop"], owned.Steps);
        Assert.Equal([free.ObjectId], match.Clients[1].Objects.Spawned.Keys.Select(id => (int)id));
        Assert.Equal(LocalConnectionState.Stopped, match.Clients[0].Client.State);
    }

    [Fact]
    public void The_objects_of_a_closed_connection_are_despawned_in_the_order_of_their_spawn()
    {
        using var match = new TestMatch(templates: [Probe.Thing]);
        var owner = match.Server.Server.Clients[0];
        var early = Probe.Spawn(match);
        var first = Probe.Spawn(match, owner);
        match.Server.World.Run(() => match.Server.Objects.Despawn(early.Object));
        var gone = new List<Probe>();
        Probe[] owned = [first, Probe.Spawn(match, owner), Probe.Spawn(match, owner)];
        foreach (var probe in owned)
            probe.Stopping += () => gone.Add(probe);

        match.Clients[0].World.Run(match.Clients[0].Client.Stop);
        match.Run(0.1);

        Assert.Equal(owned, gone);
    }

    [Fact]
    public void An_object_despawned_while_it_is_stopping_stops_once()
    {
        using var match = new TestMatch(templates: [Probe.Thing]);
        var probe = Probe.Spawn(match);
        probe.Steps.Clear();
        probe.Stopping += () => match.Server.Objects.Despawn(probe.Object);

        match.Server.World.Run(() => match.Server.Objects.Despawn(probe.Object));

        Assert.Equal(["server stop -1 active False", "network stop"], probe.Steps);
    }

    [Fact]
    public void A_server_stops_even_if_a_listener_throws_while_values_are_reset()
    {
        using var match = new TestMatch(templates: [Probe.Thing]);
        var broken = Probe.Spawn(match);
        var working = Probe.Spawn(match);
        match.Server.World.Run(() => broken.Number.Value = working.Number.Value = 3);
        broken.Number.Changed += (_, _, _) => throw new InvalidOperationException("broken");

        match.Server.World.Run(match.Server.Server.Stop);

        Assert.Equal((LocalConnectionState.Stopped, false, 0), (match.Server.Server.State, working.IsSpawned, working.Number.Value));
        Assert.Single(match.Errors);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_destroyed_object_stops_before_its_components_are_removed(bool byItsScene)
    {
        var steps = new List<string>();
        var scene = new SceneTemplate("Square", _ => { });
        var thing = new Template("thing", thing =>
        {
            thing.Add(new NetworkObject());
            thing.Add(new Ending(steps));
        });
        using var match = new TestMatch(clients: 0, templates: [thing], scenes: [scene]);
        match.Server.World.Run(() => match.Server.Scenes.LoadForAll("Square", ReplaceScenes.Online));
        match.Run(0.1);
        var made = match.Server.World.Run(() => match.Server.Objects.Make(thing));
        match.Server.World.Run(() => match.Server.Objects.Spawn(made));
        match.Run(0.1);

        match.Server.World.Run(() =>
        {
            if (byItsScene)
                match.Server.World.Scenes.Unload("Square");
            else
                made.Destroy();
        });
        match.Run(0.1);

        Assert.Equal(["stopped", "off"], steps);
        Assert.Empty(match.Server.Objects.Spawned);
    }

    [Fact]
    public void A_client_that_disconnects_during_a_packet_ignores_the_rest_of_it()
    {
        var leaver = new Template("leaver", thing =>
        {
            thing.Add(new NetworkObject());
            thing.Add(new Leaver());
        });
        using var match = new TestMatch(templates: [leaver]);
        match.Server.World.Run(() =>
        {
            for (var i = 0; i < 3; i++)
                match.Server.Objects.Spawn(match.Server.Objects.Make(leaver));
        });
        match.Run(0.1);

        Assert.Equal([1], match.Clients[0].World.Scenes.Active.Objects.Select(each => each.Get<Leaver>()?.Starts).Where(starts => starts > 0));
        Assert.Empty(match.Clients[0].Objects.Spawned);
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void A_client_can_not_spawn_despawn_or_give_away_objects()
    {
        using var match = new TestMatch(templates: [Probe.Thing]);
        var probe = Probe.Spawn(match);
        match.Run(0.1);
        var client = match.Clients[0];
        var shown = TestMatch.On<Probe>(match.Clients[0], probe);
        client.World.Run(() =>
        {
            client.Objects.Spawn(client.Objects.Make(Probe.Thing));
            client.Objects.GiveOwnership(shown.Object, client.Client.Connection);
            client.Objects.Despawn(shown.Object);
        });

        Assert.Equal((1, true, false), (client.Objects.Spawned.Count, shown.IsSpawned, shown.IsOwner));
    }

    [Fact]
    public void A_server_fills_the_pools_of_templates_in_advance()
    {
        var made = 0;
        var pooled = new Template("pooled", thing =>
        {
            thing.Add(new NetworkObject());
            thing.Add(new NetworkItemToPool { ForceLoad = true, PoolCount = 3 });
            made++;
        });
        using var match = new TestMatch(templates: [pooled, Probe.Thing]);
        match.Server.World.Run(match.Server.Pool.Initialize);
        made = 0;

        match.Server.World.Run(() =>
        {
            for (var i = 0; i < 3; i++)
                match.Server.Objects.Spawn(match.Server.Objects.Make(pooled));
        });

        Assert.Equal(0, made);
        Assert.Equal(3, match.Server.Objects.Spawned.Count);
    }

    private sealed class Ending(List<string> steps) : NetworkComponent
    {
        protected override void ServerStopped() => steps.Add("stopped");

        protected override void Disabled() => steps.Add("off");
    }

    /// <summary>Leaves the server as soon as the object has started on the client.</summary>
    private sealed class Leaver : NetworkComponent
    {
        public int Starts { get; private set; }

        protected override void ClientStarted()
        {
            Starts++;
            Network!.Client.Stop();
        }
    }
}
