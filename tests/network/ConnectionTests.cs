using Borvane.Engine;
using Borvane.Network;

namespace Borvane.Tests.Network;

public sealed class ConnectionTests
{
    [Fact]
    public void A_client_with_different_content_is_refused_and_both_sides_log_both_versions()
    {
        var lines = new List<string>();
        var seeds = 0u;
        using var match = new TestMatch(clients: 0, prepare: network =>
        {
            network.ContentSeed = ++seeds;
            return network;
        });
        var client = match.AddClient();
        client.World.Log.Written += line => lines.Add(line.Text);
        match.Server.World.Log.Written += line => lines.Add(line.Text);

        match.Run(1);

        Assert.Equal(LocalConnectionState.Stopped, client.Client.State);
        Assert.Equal("This server has different content. Install the same version of the game on both sides.", client.Client.Refusal);
        Assert.Equal(2, lines.Count(line => line.Contains("00000001") && line.Contains("00000002")));
        Assert.Empty(match.Server.Server.Clients);
    }

    /// <summary>Even when a simulated delay holds back the message until the server has closed the connection.</summary>
    [Fact]
    public void A_client_of_another_version_is_refused_with_a_message()
    {
        var line = new MemoryNetwork();
        var newer = line.NewTransport();
        newer.Listen(7000);
        using var world = new World();
        var network = world.Run(() => world.Place(new SceneObject("network")).Add(new NetworkManager
        {
            Transports = { Datagram = () => new ConditionedTransport(line.NewTransport(), new(RoundTrip: 60_000)) },
        }));
        world.Run(() => network.Client.Start("server", 7000));
        for (var frame = 0; frame < 10; frame++)
        {
            newer.Poll(new NewerServer());
            world.Step(1 / 60.0);
        }

        Assert.Equal("This server runs another version of the game. Update the older of the two.", network.Client.Refusal);
        Assert.Equal(LocalConnectionState.Stopped, network.Client.State);
    }

    [Fact]
    public void The_server_logs_nothing_when_a_client_leaves_before_it_is_accepted()
    {
        using var match = new TestMatch(
            clients: 0,
            prepare: network => new() { Authenticator = new Undecided(), Transports = network.Transports });
        var client = match.AddClient();
        match.RunUntil(() => client.Client.State == LocalConnectionState.Started);
        var lines = new List<string>();
        match.Server.World.Log.Written += line => lines.Add(line.Text);
        client.World.Run(client.Client.Stop);
        match.Run(0.5);
        Assert.Empty(lines);
    }

    [Fact]
    public void Stopping_a_server_stops_its_clients_and_frees_its_ports()
    {
        using var match = new TestMatch(clients: 2, roundTrip: 50);
        for (var round = 0; round < 3; round++)
        {
            match.Server.World.Run(match.Server.Server.Stop);
            Assert.Equal(LocalConnectionState.Stopped, match.Server.Server.State);
            match.RunUntil(() => match.Clients.All(client => client.Client.State == LocalConnectionState.Stopped));

            Assert.True(match.Server.World.Run(() => match.Server.Server.Start(7000)));
            foreach (var client in match.Clients)
                client.World.Run(() => client.Client.Start("server", 7000));

            match.RunUntil(() => match.Server.Server.Clients.Count == 2);
        }

        Assert.Empty(match.Errors);
    }

    [Fact]
    public void A_client_that_finds_no_server_stops()
    {
        using var match = new TestMatch(clients: 1);
        match.Server.World.Run(match.Server.Server.Stop);
        match.Run(1);
        var client = match.Clients[0];

        client.World.Run(() => client.Client.Start("server", 7000));
        match.Run(1);

        Assert.Equal(LocalConnectionState.Stopped, client.Client.State);
    }

    [Fact]
    public void A_client_can_reconnect_as_soon_as_its_connection_has_ended()
    {
        using var match = new TestMatch(clients: 1);
        match.Run(5);
        var server = match.Server;
        var client = match.Clients[0];
        var warnings = new List<string>();
        client.World.Log.Written += line => warnings.Add(line.Text);
        client.Client.ConnectionStateChanged += state =>
        {
            if (state == LocalConnectionState.Stopped)
                client.Client.Start("server", 7000);
        };

        server.World.Run(() => server.Server.Disconnect(server.Server.Clients[0]));
        match.Run(1);

        Assert.Equal([1], server.Server.Clients.Keys);
        // The client counts its ticks from 0 again.
        Assert.InRange(client.Time.LocalTick, 25u, 31u);
        Assert.Empty(warnings);
    }

    [Fact]
    public void Listeners_that_throw_do_not_affect_connections()
    {
        using var match = new TestMatch(clients: 2);
        var server = match.Server;
        var client = match.Clients[0];
        var gone = 0;
        server.Server.ClientStopped += _ => throw new InvalidOperationException("first");
        server.Server.ClientStopped += _ => gone++;
        client.Client.ConnectionStateChanged += _ => throw new InvalidOperationException("second");

        server.World.Run(() => server.Server.Disconnect(server.Server.Clients[0], atOnce: true));
        match.Run(0.5);
        Assert.Equal((1, LocalConnectionState.Stopped), (gone, client.Client.State));

        client.World.Run(() => client.Client.Start("server", 7000));
        match.Run(0.5);
        Assert.Equal([1, 2], server.Server.Clients.Keys.Order());
    }

    [Theory]
    [InlineData("no such host!", 7770)]
    [InlineData("server", 70_000)]
    public void An_invalid_address_is_reported_and_leaves_the_client_stopped(string host, int port)
    {
        using var world = NewNetwork();
        var logged = "";
        world.Log.Written += line => logged = line.Text;
        var client = world.Run(() => NetworkManager.Instance!.Client);

        world.Run(() => client.Start(host, port, new WebSocketTransport()));

        Assert.Equal(LocalConnectionState.Stopped, client.State);
        Assert.Contains($"{host}:{port}", logged);
    }

    [Fact]
    public void A_client_waits_for_a_hanging_server_for_a_limited_time()
    {
        using var match = new TestMatch(clients: 1);
        var client = match.Clients[0];
        Hang(5);
        Assert.InRange(client.Time.Silence, 4.9, 5.1);
        match.Run(0.5);
        Assert.InRange(client.Time.Silence, 0, 0.1);
        Assert.Equal(LocalConnectionState.Started, client.Client.State);

        Hang(11);
        Assert.Equal(LocalConnectionState.Stopped, client.Client.State);

        void Hang(double seconds)
        {
            for (var frame = 0; frame < seconds * 60; frame++)
                match.StepClients();
        }
    }

    [Fact]
    public void A_kicked_client_still_receives_the_messages_sent_before()
    {
        using var match = new TestMatch(clients: 1, roundTrip: 200, loss: 0.2);
        var received = new List<string?>();
        var server = match.Server;
        var client = match.Clients[0];
        client.World.Run(() => client.Client.Register<string?>(received.Add));

        server.World.Run(() =>
        {
            server.Server.Send<string?>(server.Server.Clients[0], "you are second");
            server.Server.Kick(server.Server.Clients[0], LogLevel.Information, "the match is over");
        });
        match.Run(2);

        Assert.Equal(["you are second"], received);
        Assert.Equal((0, LocalConnectionState.Stopped), (server.Server.Clients.Count, client.Client.State));
    }

    [Fact]
    public void The_displayed_time_of_a_client_advances_evenly_despite_jitter_and_packet_loss()
    {
        using var match = new TestMatch(clients: 1, roundTrip: 150, loss: 0.05, jitter: 30);
        match.Run(3);
        var client = match.Clients[0];
        var last = client.Time.Shown;
        for (var i = 0; i < 600; i++)
        {
            match.Step();
            var step = client.Time.Shown - last;
            last = client.Time.Shown;
            Assert.InRange(step, 0.3, 0.7);
            Assert.InRange(match.Server.Time.LocalTick - client.Time.Shown, 3, 10);
        }

        Assert.InRange((int)client.Time.ServerTick - (int)match.Server.Time.LocalTick, -2, 2);
    }

    [Fact]
    public void Each_connection_has_one_player_id_and_each_id_one_connection()
    {
        using var match = new TestMatch(clients: 2);
        var server = match.Server.Server;
        var first = server.Clients[0];
        var second = server.Clients[1];

        Assert.True(server.Identify(first, "ann"));
        Assert.True(server.Identify(first, "ann"));
        Assert.False(server.Identify(first, "bob"));
        Assert.False(server.Identify(second, "ann"));

        match.Clients[0].World.Run(match.Clients[0].Client.Stop);
        match.Run(0.1);
        Assert.True(server.Identify(second, "ann"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_match_runs_over_real_sockets(bool overWebsocket)
    {
        using var server = NewNetwork();
        using var client = NewNetwork();
        var received = "";
        var network = server.Run(() => NetworkManager.Instance!);
        var own = client.Run(() => NetworkManager.Instance!);
        var port = 20_000 + Environment.ProcessId % 20_000;
        while (!server.Run(() => network.Server.Start(port)))
            port += 2;

        client.Run(() =>
        {
            own.Client.Register<string?>(text => received = text);
            own.Client.Start("127.0.0.1", port + (overWebsocket ? 1 : 0), overWebsocket ? own.Transports.Websocket(false) : null);
        });
        Until(() => network.Server.Clients.Count == 1);
        var large = new string('x', 200_000);
        server.Run(() => network.Server.Send<string?>(network.Server.Clients[0], large));
        Until(() => received == large);

        // A handler that throws doesn't affect the other messages of the same packet.
        var numbers = new List<int>();
        network.Server.Register<int>((_, number) => numbers.Add(number > 0 ? number : throw new InvalidOperationException("none")));
        client.Run(() =>
        {
            for (var number = 0; number < 4; number++)
                own.Client.Send(number);
        });
        client.Step(0.04);
        Thread.Sleep(20);
        Until(() => numbers.Count == 3);

        // Unreliable packets arrive too: the client sees others run.
        var runner = server.Run(() =>
        {
            var made = network.Objects.Make(Runner.Standing);
            network.Objects.Spawn(made);
            return made.Get<Runner>()!;
        });
        Until(() => own.Objects.Spawned.Count == 1);
        Until(() => (runner.Position += Vector3.UnitX * 0.01f).X > 6);
        Assert.InRange(TestMatch.On<Runner>(own, runner).Position.X, 3, 6);

        server.Run(network.Server.Stop);
        Until(() => own.Client.State == LocalConnectionState.Stopped);
        Assert.True(server.Run(() => network.Server.Start(port)));

        void Until(Func<bool> condition) => StepUntil(condition, server, client);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_match_can_start_on_the_ports_of_the_last_one_in_the_same_frame(bool overWebsocket)
    {
        using var server = NewNetwork();
        using var client = NewNetwork();
        var errors = new List<string>();
        server.Log.Written += line => errors.Add(line.Text);
        client.Log.Written += line => errors.Add(line.Text);
        var port = 10_000 + Environment.ProcessId % 10_000;
        while (!server.Run(() => NetworkManager.Instance!.Server.Start(port)))
            port += 2;

        for (var match = 0; match < 6; match++)
        {
            var network = server.Run(() => NetworkManager.Instance!);
            var own = client.Run(() => NetworkManager.Instance!);
            var received = -1;
            client.Run(() =>
            {
                own.Client.Register<int>(number => received = number);
                own.Client.Start("127.0.0.1", port + (overWebsocket ? 1 : 0), overWebsocket ? own.Transports.Websocket(false) : null);
            });
            StepUntil(() => network.Server.Clients.Count == 1, server, client);
            server.Run(() => network.Server.Send(network.Server.Clients[0], match));
            StepUntil(() => received == match, server, client);

            // Client and server alternate in closing the connection first.
            if (match % 2 == 0)
            {
                client.Run(own.Client.Stop);
                StepUntil(() => network.Server.Clients.Count == 0, server, client);
            }

            server.Run(() =>
            {
                network.Object.Destroy();
                network.Server.Stop();
                Assert.True(AddNetwork().Server.Start(port));
            });
            client.Run(() =>
            {
                own.Object.Destroy();
                AddNetwork();
            });
            server.Step(0.001);
            client.Step(0.001);
            Assert.Equal(30, server.Ticks.Rate);
        }

        Assert.Empty(errors);
    }

    /// <summary>Never accepts nor refuses a client.</summary>
    private sealed class Undecided : Authenticator
    {
        public override void InitializeOnce(NetworkManager networkManager)
        {
        }
    }

    /// <summary>
    /// Refuses all clients with the version numbers of a newer game, in the format that all versions share: protocol, then
    /// content.
    /// </summary>
    private sealed class NewerServer : ILinkListener
    {
        private const byte Refused = 3;

        public void Opened(Link link)
        {
        }

        public void Received(Link link, ReadOnlySpan<byte> data, Channel channel)
        {
            link.Send([Refused, 99, 7], Channel.Reliable);
            link.Close();
        }

        public void Closed(Link link)
        {
        }
    }

    private static World NewNetwork()
    {
        var world = new World();
        world.Run(AddNetwork);
        return world;
    }

    private static NetworkManager AddNetwork() => World.Current.Place(new SceneObject("network")).Add(new NetworkManager { Templates = [Runner.Standing] });

    /// <summary>Steps the worlds until a condition holds. Sockets need some real time for each frame, and a timeout.</summary>
    private static void StepUntil(Func<bool> condition, params ReadOnlySpan<World> worlds)
    {
        for (var frame = 0; !condition(); frame++)
        {
            Assert.True(frame < 3000, "The condition was not met within three seconds.");
            foreach (var world in worlds)
                world.Step(0.001);

            Thread.Sleep(1);
        }
    }
}
