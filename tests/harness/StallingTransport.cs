using Borvane.Network;

namespace Borvane.Tests;

/// <summary>Holds back reliable packets while a test wants it, as if they had to be sent again.</summary>
public sealed class StallingTransport(Transport inner, Func<bool> isStalled) : TappedTransport(inner)
{
    private readonly Queue<byte[]> held = [];
    private Link? link;

    public override void Poll(ILinkListener listener)
    {
        while (!isStalled() && held.TryDequeue(out var packet))
            listener.Received(link!, packet, Channel.Reliable);

        base.Poll(listener);
    }

    public override void Received(Link from, ReadOnlySpan<byte> data, Channel channel)
    {
        link = from;
        if (channel == Channel.Reliable && isStalled())
            held.Enqueue(data.ToArray());
        else
            base.Received(from, data, channel);
    }
}
