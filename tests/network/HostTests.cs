using Borvane.Network;

namespace Borvane.Tests.Network;

/// <summary>A host, which is server and client in one world, and another client that must not notice a difference.</summary>
public sealed class HostTests : IDisposable
{
    private readonly TestMatch match = new(clients: 1, roundTrip: 100, templates: [Probe.Thing]);

    public HostTests()
    {
        Host.World.Run(() => Host.Client.Start("server", 7000));
        match.RunUntil(() => Host.Client.ClientId == 1);
    }

    private NetworkManager Host => match.Server;

    public void Dispose() => match.Dispose();

    [Fact]
    public void A_host_has_one_instance_of_an_object_for_server_and_client()
    {
        var probe = Probe.Spawn(match, Host.Server.Clients[1]);
        Assert.Equal(["network", "server", "server owner 1"], probe.Steps);
        match.Run(0.3);
        Assert.Equal(["started", "client", "client owner 1"], probe.Steps[3..]);
        Assert.Equal((true, true), (probe.IsOwnerLocal, Host.IsHost));

        probe.Steps.Clear();
        Host.World.Run(() => Host.Objects.Despawn(probe.Object));
        match.Run(0.3);

        Assert.Equal(["client stop", "server stop 1 active True", "network stop"], probe.Steps);
        Assert.Empty(match.Clients[0].Objects.Spawned);
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void A_host_is_notified_of_a_value_as_server_and_as_client()
    {
        var probe = Probe.Spawn(match);
        match.Run(0.3);
        var changes = new List<object>();
        probe.Number.Changed += (old, value, asServer) => changes.Add((old, value, asServer));
        probe.Table.Changed += change => changes.Add((change.Operation, change.Key, change.AsServer));

        Host.World.Run(() =>
        {
            probe.Number.Value = 3;
            probe.Table[5] = "five";
        });
        match.Run(0.3);

        Assert.Equal([(0, 3, true), (SyncOperation.Add, 5, true), (0, 3, false), (SyncOperation.Add, 5, false)], changes);
        Assert.Single(probe.Table);
    }

    [Fact]
    public void Remote_calls_reach_the_client_of_a_host_like_any_other()
    {
        var probe = Probe.Spawn(match, Host.Server.Clients[1]);
        match.Run(0.3);
        probe.Steps.Clear();

        Host.World.Run(() =>
        {
            probe.ToServer.Send("mine");
            probe.ToAll.Send("all");
            probe.ToOne.Send("one", Host.Server.Clients[1]);
        });
        Assert.Empty(probe.Steps);
        match.Run(0.3);

        Assert.Equal(["all with 0", "mine", "one with 0"], probe.Steps.Order());
    }

    [Fact]
    public void An_object_despawned_before_the_host_s_client_received_it_stays_despawned()
    {
        var probe = Probe.Spawn(match);
        match.Run(0.04);
        Host.World.Run(() => Host.Objects.Despawn(probe.Object));
        probe.Steps.Clear();
        match.Run(1);

        Assert.Empty(probe.Steps);
        Assert.Empty(Host.Objects.Spawned);
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void A_host_keeps_serving_after_its_own_client_has_left()
    {
        var probe = Probe.Spawn(match);
        match.Run(0.3);
        probe.Steps.Clear();

        Host.World.Run(Host.Client.Stop);
        Host.World.Run(() => probe.Number.Value = 4);
        match.Run(0.3);

        Assert.Equal(["client stop"], probe.Steps);
        Assert.Equal(4, TestMatch.On<Probe>(match.Clients[0], probe).Number.Value);
    }
}
