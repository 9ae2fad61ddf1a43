using System.Diagnostics;

namespace Borvane.Network;

/// <summary>Adds latency and packet loss to a real transport, in both directions, to play as a distant player does.</summary>
public sealed class ConditionedTransport(Transport inner, LinkConditions conditions) : Transport, ILinkListener
{
    private readonly Stopwatch watch = Stopwatch.StartNew();
    private readonly List<SlowLink> links = [];
    private ILinkListener? listener;

    public override string TypeName => inner.TypeName;

    public override string BindAddress
    {
        get => inner.BindAddress;
        set => inner.BindAddress = value;
    }

    public override bool Listen(int port)
    {
        var listens = inner.Listen(port);
        Port = inner.Port;
        return listens;
    }

    public override void Connect(string host, int port, ReadOnlyMemory<byte> greeting)
    {
        inner.Connect(host, port, greeting);
        Port = port;
    }

    public override void Poll(ILinkListener to)
    {
        listener = to;
        inner.Poll(this);
        var now = watch.Elapsed.TotalSeconds;
        foreach (var link in links.ToArray())
            link.Deliver(to, now);

        listener = null;
    }

    public override void Flush()
    {
        foreach (var link in links)
            link.Forward(watch.Elapsed.TotalSeconds);

        inner.Flush();
    }

    public override void Stop()
    {
        inner.Stop();
        links.Clear();
        Port = 0;
    }

    void ILinkListener.Opened(Link link) => listener!.Opened(SlowLinkOf(link));

    void ILinkListener.Received(Link link, ReadOnlySpan<byte> data, Channel channel) =>
        SlowLinkOf(link).Incoming.Send(data, channel, watch.Elapsed.TotalSeconds);

    void ILinkListener.Closed(Link link)
    {
        // The last packets say why the link was closed, and must not be lost with it.
        var slow = SlowLinkOf(link);
        slow.Deliver(listener!, double.PositiveInfinity);
        links.Remove(slow);
        listener!.Closed(slow);
    }

    private SlowLink SlowLinkOf(Link link)
    {
        if (link.User is SlowLink known)
            return known;

        var slow = new SlowLink(link, conditions, links.Count + 1, watch);
        link.User = slow;
        links.Add(slow);
        return slow;
    }

    private sealed class SlowLink(Link link, LinkConditions conditions, int seed, Stopwatch watch) : Link
    {
        private readonly SimulatedLine outgoing = new(conditions, seed);

        public SimulatedLine Incoming { get; } = new(conditions, -seed);

        public override string Address => link.Address;

        public override bool TakesUnreliable => link.TakesUnreliable;

        public override void Send(ReadOnlySpan<byte> data, Channel channel) =>
            outgoing.Send(data, channel, watch.Elapsed.TotalSeconds);

        public override void Close() => link.Close();

        public void Forward(double now)
        {
            while (outgoing.TryTake(now, out var packet))
            {
                link.Send(packet.Data, packet.Channel);
                packet.Return();
            }
        }

        public void Deliver(ILinkListener to, double now)
        {
            while (Incoming.TryTake(now, out var packet))
            {
                to.Received(this, packet.Data, packet.Channel);
                packet.Return();
            }
        }
    }
}
