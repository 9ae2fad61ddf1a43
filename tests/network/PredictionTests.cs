using Borvane.Network;

namespace Borvane.Tests.Network;

public sealed class PredictionTests
{
    [Fact]
    public void The_owner_moves_at_once_and_ends_at_the_server_s_position()
    {
        using var match = new TestMatch(clients: 2, roundTrip: 150, loss: 0.05, jitter: 10, templates: [Runner.Standing]);
        var (server, own, other) = Spawn(match);
        match.Run(2);

        own.Speed = 5;
        var start = own.Position;
        match.Run(0.1);
        Assert.InRange(Vector3.Distance(start, own.Position), 0.3f, 0.7f);

        match.Run(4);
        own.Speed = 0;
        match.Run(2);
        Assert.True(Vector3.Distance(server.Position, own.Position) < 0.01f, $"{server.Position} {own.Position}");
        Assert.True(Vector3.Distance(server.Position, other.Position) < 0.01f, $"{server.Position} {other.Position}");
        Assert.InRange(own.Corrections, 0, 2);
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void A_push_on_the_server_reaches_the_owner_without_a_visible_jump()
    {
        using var match = new TestMatch(clients: 1, roundTrip: 150, loss: 0.05, templates: [Runner.Standing]);
        var (server, own, _) = Spawn(match);
        own.Speed = 5;
        match.Run(2);

        match.Server.World.Run(() => server.Position += Vector3.UnitX);
        var visual = own.Object.Find("visual")!;
        var last = visual.Position;
        for (var i = 0; i < 120; i++)
        {
            match.Step();
            Assert.InRange(Vector3.Distance(last, visual.Position), 0.02f, 0.55f);
            last = visual.Position;
        }

        own.Speed = 0;
        match.Run(1);
        Assert.Equal(1, own.Position.X, 0.01);
        Assert.True(Vector3.Distance(own.Position, visual.Position) < 0.01f);
    }

    [Fact]
    public void Characters_of_others_move_evenly_and_stop_at_the_right_place()
    {
        using var match = new TestMatch(clients: 2, roundTrip: 150, loss: 0.05, jitter: 15, duplicates: 0.05, templates: [Runner.Standing]);
        var (server, own, other) = Spawn(match);
        match.Run(2);
        own.Speed = 6;
        match.Run(1);
        var last = other.Position;
        for (var i = 0; i < 300; i++)
        {
            match.Step();
            Assert.InRange(Vector3.Distance(last, other.Position), 0.04f, 0.17f);
            last = other.Position;
        }

        own.Speed = 0;
        match.Run(1);
        Assert.True(Vector3.Distance(server.Position, other.Position) < 0.01f);
    }

    [Fact]
    public void A_character_that_returned_to_its_last_resting_place_is_shown_there_despite_lost_packets()
    {
        var isLossy = false;
        using var match = CreateLossyMatch(() => isLossy);
        var (server, _, other) = Spawn(match);
        server.Position = new(4, 0, 0);
        match.Run(0.1);

        isLossy = true;
        server.Position = Vector3.Zero;
        match.Run(1);

        Assert.Equal(Vector3.Zero, other.Position);
    }

    [Fact]
    public void A_character_that_moves_before_its_resting_position_arrives_is_shown_at_the_right_place()
    {
        var isStalled = false;
        using var match = new TestMatch(clients: 2, templates: [Runner.Standing], prepare: network =>
        {
            var transport = network.Transports.Datagram;
            network.Transports.Datagram = () => new StallingTransport(transport(), () => isStalled);
            return network;
        });
        var (server, _, other) = Spawn(match);
        isStalled = true;
        foreach (var place in (ReadOnlySpan<float>)[4, 5])
        {
            server.Position = new(place, 0, 0);
            match.Run(0.3);
        }

        isStalled = false;
        match.Run(1);

        Assert.Equal(server.Position, other.Position);
    }

    [Fact]
    public void Poses_that_arrive_in_the_wrong_order_are_all_used()
    {
        using var match = new TestMatch(clients: 2, templates: [Runner.Standing], prepare: network =>
        {
            var transport = network.Transports.Datagram;
            network.Transports.Datagram = () => new SwappingTransport(transport());
            return network;
        });
        var (server, _, other) = Spawn(match);
        var least = 1f;
        var most = 0f;
        for (var i = 0; i < 240; i++)
        {
            // The object moves back and forth with each tick.
            server.Position = new(match.Server.Time.LocalTick % 2, 0, 0);
            match.Step();
            if (i > 120)
            {
                least = MathF.Min(least, other.Position.X);
                most = MathF.Max(most, other.Position.X);
            }
        }

        Assert.True(most - least > 0.5f, $"shown from {least} to {most}");
    }

    [Fact]
    public void Characters_of_others_move_evenly_despite_strong_jitter()
    {
        using var match = new TestMatch(clients: 2, roundTrip: 150, jitter: 120, templates: [Runner.Standing]);
        var (server, _, other) = Spawn(match);
        var hitches = 0;
        var last = 0f;
        for (var i = 0; i < 1200; i++)
        {
            server.Position = new(match.Server.Time.LocalTick * 0.2f, 0, 0);
            match.Step();
            if (i > 300 && other.Position.X - last is < 0.05f or > 0.16f)
                hitches++;

            last = other.Position.X;
        }

        Assert.InRange(hitches, 0, 9);
    }

    [Fact]
    public void A_character_keeps_moving_when_several_poses_are_lost()
    {
        var isLossy = false;
        using var match = CreateLossyMatch(() => isLossy);
        var (_, own, other) = Spawn(match);
        own.Speed = 6;
        match.Run(2);

        var last = other.Position;
        var stops = 0;
        for (var i = 0; i < 60; i++)
        {
            isLossy = i is >= 10 and < 16;
            match.Step();
            var step = Vector3.Distance(last, other.Position);
            Assert.True(step < 0.35f, $"It jumped by {step} m.");
            stops += step < 0.01f ? 1 : 0;
            last = other.Position;
        }

        Assert.InRange(stops, 0, 3);
    }

    [Theory]
    [InlineData(0, 60)]
    [InlineData(1, 0)]
    public void The_owner_s_input_works_after_a_long_rest_or_a_stall_of_the_server(double halt, double rest)
    {
        using var match = new TestMatch(clients: 1, templates: [Runner.Standing]);
        var (server, own, _) = Spawn(match);
        own.Speed = 5;
        match.Run(1);
        own.Speed = 0;
        match.Run(rest);
        own.Speed = 5;
        for (var i = 0; i < halt * 60; i++)
            match.StepClients();

        match.Run(1);
        var start = server.Position;
        match.Run(1);
        Assert.InRange(Vector3.Distance(start, server.Position), 4.5f, 5.5f);
    }

    /// <summary>The limit for skipped ticks must not drop the input of honest players on a bad connection.</summary>
    [Theory]
    [InlineData(0, 300, 1)]
    [InlineData(0.2, 200, 1)]
    [InlineData(0.05, 100, 15)]
    public void No_input_of_an_honest_owner_is_lost(double loss, double jitter, int framesAtOnce)
    {
        using var match = new TestMatch(clients: 1, roundTrip: 150, loss: loss, jitter: jitter, templates: [Runner.Standing]);
        var (server, own, _) = Spawn(match);
        match.Run(1);
        own.Speed = 5;
        var framesWithoutInput = 0;
        var last = server.Position;
        for (var frame = 1; frame <= 3600; frame++)
        {
            match.StepServer();
            if (frame % framesAtOnce == 0)
                match.Clients[0].World.Step(framesAtOnce / 60.0);

            framesWithoutInput = server.Position == last ? framesWithoutInput + 1 : 0;
            last = server.Position;
            Assert.True(framesWithoutInput < 60, $"No input reached the server for a second, {frame / 60} s after the start.");
        }

        Assert.True(server.Position.Z > 5 * 60 * 0.9, $"The character only got {server.Position.Z} m far.");
    }

    [Fact]
    public void The_server_knows_what_the_owner_saw_even_in_ticks_whose_packets_were_lost()
    {
        using var match = new TestMatch(clients: 1, roundTrip: 150, loss: 0.2, templates: [Runner.Standing]);
        var (server, own, _) = Spawn(match);
        match.Run(2);
        own.Speed = 5;
        match.Run(20);

        Assert.InRange(server.Seen.Count, 500, 700);
        foreach (var (tick, view) in server.Seen)
            Assert.InRange(Moment(view) - Moment(own.Seen[tick]), -0.9, 0.9);

        static double Moment(ViewTick view) => view.Tick - view.Percent / 100;
    }

    [Fact]
    public void The_interpolation_delay_recovers_after_lost_packets()
    {
        var isLossy = false;
        using var match = CreateLossyMatch(() => isLossy);
        match.Run(3);
        var before = Behind();
        isLossy = true;
        match.Run(0.2);
        isLossy = false;
        match.Run(1);
        Assert.InRange(Behind() - before, 1, 4);

        match.Run(20);
        Assert.Equal(before, Behind(), 0.2);

        double Behind() => match.Server.Time.LocalTick - match.Clients[0].Time.Shown;
    }

    [Fact]
    public void A_new_owner_s_input_works_even_if_its_ticks_have_other_numbers()
    {
        using var match = new TestMatch(clients: 1, templates: [Runner.Standing]);
        var (server, own, _) = Spawn(match);
        own.Speed = 5;
        match.Run(3);
        match.AddClient();
        match.Run(0.5);
        match.Server.World.Run(() => match.Server.Objects.GiveOwnership(server.Object, match.Server.Server.Clients[1]));
        match.Run(0.2);
        var start = server.Position;

        TestMatch.On<Runner>(match.Clients[1], server).Speed = 5;
        match.Run(1);

        Assert.InRange(Vector3.Distance(start, server.Position), 4, 6);
    }

    /// <summary>Drops all unreliable packets while a condition holds.</summary>
    private sealed class LossyTransport(Transport inner, Func<bool> isLossy) : TappedTransport(inner)
    {
        public override void Received(Link link, ReadOnlySpan<byte> data, Channel channel)
        {
            if (channel == Channel.Reliable || !isLossy())
                base.Received(link, data, channel);
        }
    }

    /// <summary>Swaps the order of every two packets with poses.</summary>
    private sealed class SwappingTransport(Transport inner) : TappedTransport(inner)
    {
        private const byte Poses = 11;

        private byte[]? held;

        public override void Received(Link link, ReadOnlySpan<byte> data, Channel channel)
        {
            var isHeld = data[0] == Poses && held is null;
            if (isHeld)
                held = data.ToArray();
            else
                base.Received(link, data, channel);

            if (isHeld || data[0] != Poses)
                return;

            base.Received(link, held, channel);
            held = null;
        }
    }

    [Fact]
    public void A_new_life_starts_without_confirmed_input()
    {
        using var match = new TestMatch(clients: 1, templates: [Runner.Standing]);
        var (server, own, _) = Spawn(match);
        own.Speed = 5;
        match.Run(1);
        Assert.NotEqual(0u, match.Clients[0].Objects.ConfirmedRecord);

        match.Server.World.Run(() => match.Server.Objects.Despawn(server.Object));
        Spawn(match);
        Assert.Equal(0u, match.Clients[0].Objects.ConfirmedRecord);
    }

    /// <summary>Creates a match with two clients that receive no unreliable packets while a condition holds.</summary>
    private static TestMatch CreateLossyMatch(Func<bool> isLossy) => new(clients: 2, templates: [Runner.Standing], prepare: network =>
    {
        var transport = network.Transports.Datagram;
        network.Transports.Datagram = () => new LossyTransport(transport(), isLossy);
        return network;
    });

    private static (Runner Server, Runner Own, Runner Other) Spawn(TestMatch match)
    {
        var runner = match.Server.World.Run(() =>
        {
            var made = match.Server.Objects.Make(Runner.Standing);
            match.Server.Objects.Spawn(made, match.Server.Server.Clients[0]);
            return made.Get<Runner>()!;
        });
        match.Run(0.5);
        return (runner, TestMatch.On<Runner>(match.Clients[0], runner), TestMatch.On<Runner>(match.Clients[^1], runner));
    }
}
