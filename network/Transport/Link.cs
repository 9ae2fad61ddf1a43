namespace Borvane.Network;

public enum Channel : byte
{
    /// <summary>Arrives, and in the order in which it was sent.</summary>
    Reliable,

    /// <summary>May be lost or overtaken. At most <see cref="Link.MostUnreliable"/> bytes.</summary>
    Unreliable,
}

/// <summary>This side's end of a connection to one peer.</summary>
public abstract class Link
{
    public const int MostUnreliable = 1000;

    /// <summary>Packets that may wait for one peer, worth minutes of play, before it counts as disconnected.</summary>
    internal const int MostWaiting = 10_000;

    public abstract string Address { get; }

    /// <summary>False while a reliable-only transport still has data to send: newer poses would only queue behind it.</summary>
    public virtual bool TakesUnreliable => true;

    /// <summary>An object that the user of the link attaches to it.</summary>
    public object? User { get; set; }

    public abstract void Send(ReadOnlySpan<byte> data, Channel channel);

    /// <summary>Closes the link at once. Packets that still wait are lost.</summary>
    public abstract void Close();
}

/// <summary>Receives the events of links, always on the thread that polls.</summary>
public interface ILinkListener
{
    void Opened(Link link);

    void Received(Link link, ReadOnlySpan<byte> data, Channel channel);

    /// <summary>Also called for a link that never opened.</summary>
    void Closed(Link link);
}

/// <summary>Sends and receives packets. It listens or connects; each poll delivers what has arrived, each flush sends what waits.</summary>
public abstract class Transport
{
    public abstract string TypeName { get; }

    /// <summary>The port on which it listens or to which it connects; 0 while it does neither.</summary>
    public int Port { get; protected set; }

    /// <summary>The IPv4 address on which it listens.</summary>
    public virtual string BindAddress { get; set; } = "0.0.0.0";

    /// <summary>Whether packets arrive while the program waits. False for transports whose time is set by the program.</summary>
    public virtual bool IsRealTime => true;

    /// <summary>
    /// Whether so many packets arrive that the next tick is too late to read them: the buffer would overflow and lose what
    /// players send.
    /// </summary>
    public virtual bool IsFlooded => false;

    /// <summary>Starts to listen; false when the port is taken.</summary>
    public abstract bool Listen(int port);

    /// <summary>
    /// Connects to a server. The greeting is the first packet that the server reads. If possible it goes along with the request
    /// to connect, which saves a round trip.
    /// </summary>
    public abstract void Connect(string host, int port, ReadOnlyMemory<byte> greeting = default);

    public abstract void Poll(ILinkListener listener);

    /// <summary>Sends waiting packets and repeats requests to connect. Not needed by transports with their own threads.</summary>
    public virtual void Flush()
    {
    }

    /// <summary>Closes every link and frees the port before it returns.</summary>
    public abstract void Stop();
}
