using System.Buffers.Binary;
using Borvane.Network;

namespace Borvane.Tests.Network;

/// <summary>How a server handles packets that no honest client sends.</summary>
public sealed class InvalidPacketTests : IDisposable
{
    private const byte Hello = 1;
    private const byte Message = 5;
    private const byte Calls = 8;
    private const byte Records = 12;
    private const byte FirstBatch = 14;

    private readonly List<string> log = [];
    private readonly TestMatch match;
    private readonly Probe probe;
    private OpenTransport? transport;
    private byte[]? handshake;

    public InvalidPacketTests()
    {
        match = new TestMatch(templates: [Probe.Thing], prepare: network =>
        {
            var own = network.Transports.Datagram;
            network.Transports.Datagram = () => transport = new OpenTransport(own(), handshake);
            return network;
        });
        match.Server.World.Log.Written += line => log.Add(line.Text);
        probe = Probe.Spawn(match, match.Server.Server.Clients[0]);
        match.Run(0.1);
        probe.Steps.Clear();
    }

    public void Dispose() => match.Dispose();

    [Fact]
    public void An_unreadable_call_is_logged_and_does_not_affect_others()
    {
        // The text in the first call claims to be longer than the call.
        Send([Calls, .. Call(component: 0, call: 0, 0x0A, 0x61), .. Call(component: 0, call: 0, 0x02, 0x62)]);

        Assert.Equal(["b"], probe.Steps);
        Assert.Equal(
            "Ignored invalid data from client 0 (server:7000): call 0 of thing.Probe: Read size of 5 is larger than remaining data of 1.",
            log.Last().Replace(match.Server.Server.Clients[0].Address, "server:7000"));
    }

    [Theory]
    [InlineData("an unknown kind", new byte[] { 99 })]
    [InlineData("an unknown message", new byte[] { Message, 1 })]
    [InlineData("a truncated call", new byte[] { Calls, 200, 0, 1 })]
    [InlineData("an unknown call", new byte[] { Calls, 4, 0, 0, 0, 0, 77 })]
    [InlineData("an unknown component", new byte[] { Calls, 4, 0, 0, 0, 77, 0 })]
    [InlineData("truncated records", new byte[] { Records, 0 })]
    public void A_client_is_disconnected_after_ten_faults(string fault, byte[] packet)
    {
        for (var i = 0; i < 9; i++)
            Send(packet);

        Assert.True(match.Server.Server.Clients.Count == 1, fault);
        Send(packet);
        Assert.True(match.Server.Server.Clients.Count == 0, fault);
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void A_client_that_floods_the_server_is_disconnected_but_not_one_that_was_delayed()
    {
        var call = (byte[])[Calls, .. Call(component: 0, call: 0, 0x00)];
        for (var second = 0; second < 10; second++)
            match.Run(1);

        for (var held = 0; held < 10 * 90; held++)
            transport!.Send(call);

        match.Run(0.1);
        Assert.Equal(900, probe.Steps.Count);
        Assert.Single(match.Server.Server.Clients);

        for (var flood = 0; flood < 10_000; flood++)
            transport!.Send(call);

        match.Run(0.1);
        Assert.InRange(probe.Steps.Count, 900, 8000);
        Assert.Empty(match.Server.Server.Clients);
    }

    [Theory]
    [InlineData("calls", Calls, 2)]
    [InlineData("a truncated handshake", Hello, 1)]
    [InlineData("a long handshake", Hello, 1025)]
    public void An_unauthenticated_client_is_disconnected_after_its_first_fault(string fault, byte kind, int length)
    {
        handshake = new byte[length];
        handshake[0] = kind;
        var stranger = match.AddClient();
        match.Run(0.2);

        Assert.True(stranger.Client.State == LocalConnectionState.Stopped, fault);
        Assert.Single(match.Server.Server.Clients);
    }

    [Fact]
    public void A_small_packet_with_millions_of_empty_items_does_not_freeze_a_client()
    {
        var client = match.Clients[0].World;
        var lines = 0;
        client.Log.Written += _ => lines++;
        var items = new PackedStream();
        items.Pack(new byte[15_000_000]);

        client.Run(() => transport!.Receive([FirstBatch, 1, 0, .. items.Newest]));

        Assert.InRange(lines, 1, 200);
    }

    private byte[] Call(byte component, byte call, params byte[] arguments)
    {
        var head = new byte[6];
        BinaryPrimitives.WriteInt16LittleEndian(head, (short)(4 + arguments.Length));
        BinaryPrimitives.WriteInt16LittleEndian(head.AsSpan(2), (short)probe.ObjectId);
        head[4] = component;
        head[5] = call;
        return [.. head, .. arguments];
    }

    private void Send(byte[] packet)
    {
        transport!.Send(packet);
        match.Run(0.05);
    }

    /// <summary>Wraps a client's transport, so that a test can send any packet.</summary>
    private sealed class OpenTransport(Transport inner, byte[]? handshake) : TappedTransport(inner)
    {
        private Link? link;

        public override void Connect(string host, int port, ReadOnlyMemory<byte> greeting) => base.Connect(host, port, handshake ?? greeting);

        public override void Opened(Link opened)
        {
            link = opened;
            base.Opened(opened);
        }

        public void Send(byte[] packet) => link!.Send(packet, Channel.Reliable);

        public void Receive(byte[] packet) => Received(link!, packet, Channel.Reliable);
    }
}
