using Borvane.Engine;
using Borvane.Network;

namespace Borvane.Tests.Network;

public sealed class ObjectTests
{
    private static readonly Template Thing = new("thing", thing =>
    {
        thing.Add(new NetworkObject());
        thing.Add(new Probe());
        thing.Add(new Probe());
    });

    private static readonly SceneTemplate Square = new("Square", scene =>
    {
        var fountain = scene.Place("fountain");
        fountain.Add(new NetworkObject { ReturnsToPool = false });
        fountain.Add(new Probe());
    });

    [Fact]
    public void An_object_starts_on_the_server_within_its_spawn_and_on_clients_with_its_values()
    {
        using var match = new TestMatch(clients: 2, roundTrip: 80, templates: [Thing]);
        var probe = Spawn(match, owner: match.Server.Server.Clients[1], before: probe => probe.Number.Value = 3, after: probe => probe.Number.Value = 4);

        Assert.Equal(["network", "server", "server owner 1"], probe.Steps);
        match.Run(0.5);

        var owned = TestMatch.On<Probe>(match.Clients[1], probe);
        Assert.Equal(["network 4", "client", "client owner 1", "started"], owned.Steps);
        Assert.Equal((true, false), (owned.IsOwner, TestMatch.On<Probe>(match.Clients[0], probe).IsOwner));
        Assert.Empty(match.Troubles);
    }

    [Fact]
    public void A_pooled_object_begins_each_life_clean()
    {
        using var match = new TestMatch(templates: [Thing]);
        for (var life = 0; life < 3; life++)
        {
            var probe = Spawn(match);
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

        Assert.Empty(match.Troubles);
    }

    [Fact]
    public void Collections_follow_every_operation_and_late_comers_get_them_whole()
    {
        using var match = new TestMatch(clients: 1, roundTrip: 120, loss: 0.1, templates: [Thing]);
        var probe = Spawn(match);
        var random = new Random(5);
        for (var i = 0; i < 300; i++)
        {
            match.Server.World.Run(() =>
            {
                for (var j = random.Next(4); j > 0; j--)
                    Change(probe, random);
            });
            if (i == 150)
                match.AddClient();

            match.Step();
        }

        match.Run(1);
        foreach (var client in match.Clients)
        {
            var shown = TestMatch.On<Probe>(client, probe);
            Assert.Equal(probe.List.ToArray(), shown.List.ToArray());
            Assert.Equal(probe.Table.ToArray(), shown.Table.ToArray());
            Assert.Equal(probe.Set.Order(), shown.Set.Order());
        }

        Assert.Empty(match.Troubles);
    }

    [Fact]
    public void A_value_with_an_interval_goes_out_at_once_then_rarely_and_never_loses_the_last()
    {
        using var match = new TestMatch(templates: [Thing]);
        var probe = Spawn(match);
        match.Run(0.5);
        var shown = TestMatch.On<Probe>(match.Clients[0], probe);
        var seen = new List<int>();
        shown.Slow.Changed += (_, value, _) => seen.Add(value);

        for (var i = 1; i <= 30; i++)
        {
            match.Server.World.Run(() => probe.Slow.Value = i);
            match.Step();
            match.Step();
        }

        match.Run(0.5);
        Assert.Equal(1, seen[0]);
        Assert.Equal(30, seen[^1]);
        Assert.InRange(seen.Count, 10, 12);
    }

    [Fact]
    public void Calls_arrive_in_order_behind_the_values_set_before_them_and_only_from_who_may_make_them()
    {
        using var match = new TestMatch(clients: 2, roundTrip: 50, templates: [Thing]);
        var (server, first, second) = (match.Server, match.Clients[0], match.Clients[1]);
        var probe = Spawn(match, owner: server.Server.Clients[0]);
        match.Run(0.5);
        var (own, other) = (TestMatch.On<Probe>(first, probe), TestMatch.On<Probe>(second, probe));
        ClearSteps(probe, own, other);

        server.World.Run(() =>
        {
            probe.Slow.Value = 1;
            probe.Slow.Value = 2;
            probe.ToAll.Send("all");
            probe.ToOne.Send("one", server.Server.Clients[0]);
            probe.ToAll.Send("again");
        });
        first.World.Run(() => own.ToServer.Send("mine"));
        second.World.Run(() =>
        {
            other.ToServer.Send("not mine");
            other.FromAnyone.Send("anyone");
        });
        match.Run(0.5);

        Assert.Equal(["all with 2", "one with 2", "again with 2"], own.Steps);
        Assert.Equal(["all with 2", "again with 2"], other.Steps);
        Assert.Equal(["anyone", "mine"], probe.Steps.Order());
    }

    [Fact]
    public void Ownership_can_change_and_goes_with_its_connection()
    {
        using var match = new TestMatch(clients: 2, templates: [Thing]);
        var (free, owned) = (Spawn(match), Spawn(match, owner: match.Server.Server.Clients[0]));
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
    public void A_server_makes_beforehand_what_templates_ask_for()
    {
        var made = 0;
        var pooled = new Template("pooled", thing =>
        {
            thing.Add(new NetworkObject());
            thing.Add(new NetworkItemToPool { ForceLoad = true, PoolCount = 3 });
            made++;
        });
        using var match = new TestMatch(templates: [pooled, Thing]);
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

    [Fact]
    public void Objects_of_a_networked_scene_share_their_state_with_whoever_has_loaded_it()
    {
        using var match = new TestMatch(clients: 1, roundTrip: 60, templates: [Thing], scenes: [Square]);
        match.Server.World.Run(() => match.Server.Scenes.LoadForAll("Scenes/Square", ReplaceScenes.Online));
        match.RunUntil(() => match.Server.Objects.Spawned.Count == 1);
        var fountain = (Probe)match.Server.Objects.Spawned.Values.Single().Components[0];
        match.Server.World.Run(() => fountain.Number.Value = 9);
        match.AddClient();
        match.Run(1);

        foreach (var client in match.Clients)
            Assert.Equal(9, TestMatch.On<Probe>(client, fountain).Number.Value);

        Assert.Equal("started", fountain.Steps[0]);
        Assert.Empty(match.Troubles);
    }

    [Fact]
    public void A_scene_for_some_clients_reaches_nobody_else()
    {
        using var match = new TestMatch(clients: 2, templates: [Thing], scenes: [Square]);
        match.Server.World.Run(() => match.Server.Scenes.LoadFor([match.Server.Server.Clients[1]], "Square"));
        match.RunUntil(() => match.Clients[1].Objects.Spawned.Count == 1);
        match.AddClient();
        match.Run(1);

        Assert.Equal([0, 1, 0], match.Clients.Select(client => client.Objects.Spawned.Count));
    }

    [Fact]
    public void A_scene_that_outlives_its_match_serves_the_next_one()
    {
        using var match = new TestMatch(clients: 1, templates: [Thing], scenes: [Square]);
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

        Assert.Empty(match.Troubles);
    }

    private static Probe Spawn(TestMatch match, Connection? owner = null, Action<Probe>? before = null, Action<Probe>? after = null) =>
        match.Server.World.Run(() =>
        {
            var made = match.Server.Objects.Make(Thing);
            var probe = made.Get<Probe>()!;
            probe.Steps.Clear();
            before?.Invoke(probe);
            match.Server.Objects.Spawn(made, owner);
            after?.Invoke(probe);
            return probe;
        });

    private static void ClearSteps(params Probe[] probes)
    {
        foreach (var probe in probes)
            probe.Steps.Clear();
    }

    private static void Change(Probe probe, Random random)
    {
        var text = random.Next(100).ToString();
        switch (random.Next(9))
        {
            case 0 or 1:
                probe.List.Add(text);
                break;
            case 2:
                probe.List.Insert(random.Next(probe.List.Count + 1), text);
                break;
            case 3 when probe.List.Count > 0:
                probe.List[random.Next(probe.List.Count)] = text;
                break;
            case 4 when probe.List.Count > 0:
                probe.List.RemoveAt(random.Next(probe.List.Count));
                break;
            case 5:
                probe.Table[random.Next(6)] = text;
                break;
            case 6:
                probe.Table.Remove(random.Next(6));
                break;
            case 7:
                probe.Set.Clear();
                probe.Set.UnionWith(Enumerable.Range(random.Next(3), 3));
                break;
            case 8 when random.Next(10) == 0:
                probe.List.Clear();
                probe.Table.Clear();
                break;
        }
    }

    /// <summary>Writes down its network life and has a value and a call of each kind.</summary>
    private sealed class Probe : NetworkComponent
    {
        public List<string> Steps { get; } = [];

        public SyncValue<int> Number { get; } = new();

        public SyncValue<int> Slow { get; } = new(interval: 0.1f);

        public SyncList<string> List { get; } = new();

        public SyncSet<int> Set { get; } = new();

        public SyncDictionary<int, string> Table { get; } = new(interval: 0.1f);

        public NetworkCall<string> ToServer { get; } = new(CallKind.Server);

        public NetworkCall<string> FromAnyone { get; } = new(CallKind.PublicServer);

        public NetworkCall<string> ToAll { get; } = new(CallKind.Observers);

        public NetworkCall<string> ToOne { get; } = new(CallKind.Target);

        protected override void Register(NetworkMembers members) => members
            .Add(Number, Slow, List, Set, Table)
            .Add(ToServer, Steps.Add)
            .Add(FromAnyone, Steps.Add)
            .Add(ToAll, text => Steps.Add($"{text} with {Slow}"))
            .Add(ToOne, text => Steps.Add($"{text} with {Slow}"));

        protected override void Started() => Steps.Add("started");

        protected override void NetworkStarted() => Steps.Add(IsServer ? "network" : $"network {Number}");

        protected override void ServerStarted() => Steps.Add("server");

        protected override void ServerOwnershipChanged() => Steps.Add($"server owner {OwnerId}");

        protected override void ClientStarted() => Steps.Add("client");

        protected override void ClientOwnershipChanged() => Steps.Add($"client owner {OwnerId}");

        protected override void ClientStopped() => Steps.Add("client stop");

        protected override void ServerStopped() => Steps.Add($"server stop {OwnerId} active {IsOwnerActive}");

        protected override void NetworkStopped() => Steps.Add("network stop");
    }
}
