using Borvane.Network;

namespace Borvane.Tests;

/// <summary>Wraps the transport of a peer, and intercepts everything that it receives.</summary>
public abstract class TappedTransport(Transport inner) : Transport, ILinkListener
{
    protected ILinkListener Listener { get; private set; } = null!;

    public override string TypeName => inner.TypeName;

    public override bool IsRealTime => false;

    public override bool Listen(int port) => inner.Listen(port);

    public override void Connect(string host, int port, ReadOnlyMemory<byte> greeting) => inner.Connect(host, port, greeting);

    public override void Poll(ILinkListener listener)
    {
        Listener = listener;
        inner.Poll(this);
    }

    public override void Stop() => inner.Stop();

    public virtual void Opened(Link link) => Listener.Opened(link);

    public virtual void Received(Link link, ReadOnlySpan<byte> data, Channel channel) => Listener.Received(link, data, channel);

    public virtual void Closed(Link link) => Listener.Closed(link);
}
