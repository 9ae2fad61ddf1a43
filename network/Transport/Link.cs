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

    /// <summary>Whoever uses the link may hang on to it here.</summary>
    public object? User { get; set; }

    public abstract void Send(ReadOnlySpan<byte> data, Channel channel);

    /// <summary>Ends it at once; what still waits is lost.</summary>
    public abstract void Close();
}

/// <summary>Hears of links, always on the thread that polls.</summary>
public interface ILinkListener
{
    void Opened(Link link);

    void Received(Link link, ReadOnlySpan<byte> data, Channel channel);

    /// <summary>Also for a link that never opened.</summary>
    void Closed(Link link);
}

/// <summary>Sends and receives packets. It listens or connects; each poll delivers what has arrived, each flush sends what waits.</summary>
public abstract class Transport
{
    public abstract string TypeName { get; }

    /// <summary>The port on which it listens or to which it connects; 0 while it rests.</summary>
    public int Port { get; protected set; }

    /// <summary>The IPv4 address on which it listens.</summary>
    public virtual string BindAddress { get; set; } = "0.0.0.0";

    /// <summary>Whether waiting for a moment lets packets arrive; not where a test turns the clock.</summary>
    public virtual bool IsRealTime => true;

    /// <summary>So much arrives that it can't wait for the next tick: there would be no room for what players send.</summary>
    public virtual bool IsFlooded => false;

    /// <summary>Starts to listen; false when the port is taken.</summary>
    public abstract bool Listen(int port);

    /// <summary>Connects to a server. The greeting is the first packet that it reads; where it can, it saves a round trip and goes along.</summary>
    public abstract void Connect(string host, int port, ReadOnlyMemory<byte> greeting = default);

    public abstract void Poll(ILinkListener listener);

    /// <summary>Sends what waits, and goes on with connecting. Transports with threads of their own don't need it.</summary>
    public virtual void Flush()
    {
    }

    /// <summary>Closes every link and frees the port before it returns.</summary>
    public abstract void Stop();
}
