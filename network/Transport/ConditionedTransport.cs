using System.Diagnostics;

namespace Borvane.Network;

/// <summary>Lays a bad line over a real road, in both directions, so that the game can be played as somebody far away plays it.</summary>
public sealed class ConditionedTransport(Transport road, LinkConditions conditions) : Transport, ILinkListener
{
    private readonly Stopwatch watch = Stopwatch.StartNew();
    private readonly List<SlowLink> links = [];
    private ILinkListener? listener;

    public override string TypeName => road.TypeName;

    public override string BindAddress
    {
        get => road.BindAddress;
        set => road.BindAddress = value;
    }

    public override bool Listen(int port)
    {
        var listens = road.Listen(port);
        Port = road.Port;
        return listens;
    }

    public override void Connect(string host, int port, ReadOnlyMemory<byte> greeting)
    {
        road.Connect(host, port, greeting);
        Port = port;
    }

    public override void Poll(ILinkListener to)
    {
        listener = to;
        road.Poll(this);
        var now = watch.Elapsed.TotalSeconds;
        foreach (var link in links.ToArray())
            link.Deliver(to, now);

        listener = null;
    }

    public override void Flush()
    {
        foreach (var link in links)
            link.Forward(watch.Elapsed.TotalSeconds);

        road.Flush();
    }

    public override void Stop()
    {
        road.Stop();
        links.Clear();
        Port = 0;
    }

    void ILinkListener.Opened(Link link) => listener!.Opened(SlowLinkOf(link));

    void ILinkListener.Received(Link link, ReadOnlySpan<byte> data, Channel channel) =>
        SlowLinkOf(link).Incoming.Send(data, channel, watch.Elapsed.TotalSeconds);

    void ILinkListener.Closed(Link link)
    {
        var slow = SlowLinkOf(link);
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
        private readonly SimulatedRoad outgoing = new(conditions, seed);

        public SimulatedRoad Incoming { get; } = new(conditions, -seed);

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
