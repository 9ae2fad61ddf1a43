using Borvane.Network;

namespace Borvane.Tests;

/// <summary>Stands between a peer and its road and sees everything that arrives.</summary>
public abstract class TappedRoad(Transport road) : Transport, ILinkListener
{
    protected ILinkListener Listener { get; private set; } = null!;

    public override string TypeName => road.TypeName;

    public override bool IsRealTime => false;

    public override bool Listen(int port) => road.Listen(port);

    public override void Connect(string host, int port, ReadOnlyMemory<byte> greeting) => road.Connect(host, port, greeting);

    public override void Poll(ILinkListener listener)
    {
        Listener = listener;
        road.Poll(this);
    }

    public override void Stop() => road.Stop();

    public virtual void Opened(Link link) => Listener.Opened(link);

    public virtual void Received(Link link, ReadOnlySpan<byte> data, Channel channel) => Listener.Received(link, data, channel);

    public virtual void Closed(Link link) => Listener.Closed(link);
}
