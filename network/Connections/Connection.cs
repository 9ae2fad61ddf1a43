using Borvane.Engine;

namespace Borvane.Network;

/// <summary>On the server, the connection to one client; on a client, its connection to the server.</summary>
public sealed class Connection
{
    private const int MostStrikes = 10;

    /// <summary>
    /// Packets and calls allowed per second: several times as many as play needs. Unused ones are saved, because many arrive at once
    /// after a stall.
    /// </summary>
    private const double Allowance = 600;
    private const double MostSaved = 10 * Allowance;

    private readonly Log log;
    private double saved = Allowance;
    private double savedAt;
    private int strikes;

    internal Connection(Link link, double now, Log log)
    {
        Link = link;
        OpenedAt = savedAt = now;
        this.log = log;
        link.User = this;
    }

    /// <summary>Counted from 0 and never reused while the server runs; -1 until the client is accepted.</summary>
    public int ClientId { get; internal set; } = -1;

    public string Address => Link.Address;

    /// <summary>The name of the client's player; null until it is identified, and never changed after that.</summary>
    public string? Name { get; internal set; }

    /// <summary>
    /// Whether the client was accepted. Until then the server only reads messages that are registered with "fromStrangers".
    /// </summary>
    public bool IsAuthenticated { get; internal set; }

    /// <summary>
    /// Set by the game when the client has identified its player. Until then a new client may take the connection's place on a full
    /// server.
    /// </summary>
    public bool IsKnown { get; set; }

    /// <summary>Turns false as soon as the connection ends, before the client's objects are despawned.</summary>
    public bool IsActive { get; internal set; } = true;

    public long BytesReceived { get; internal set; }

    public long BytesSent { get; private set; }

    internal Link Link { get; }

    internal double OpenedAt { get; }

    /// <summary>The time at which it is closed even if its last packets have not arrived; null while it stays open.</summary>
    internal double? ClosesAt { get; set; }

    internal bool HasGreeted { get; set; }

    internal Presence Presence { get; } = new();

    /// <summary>The compressed stream whose batches it has received without a gap.</summary>
    internal PackedStream? Follows { get; set; }

    /// <summary>The newest of its input records that the server has run.</summary>
    internal uint ConfirmedRecord { get; set; }

    public override string ToString() => IsAuthenticated ? $"client {ClientId} ({Address})" : $"a stranger ({Address})";

    internal void Send(ReadOnlySpan<byte> data, Channel channel)
    {
        if (ClosesAt is not null || (channel == Channel.Unreliable && !Link.TakesUnreliable))
            return;

        BytesSent += data.Length;
        Link.Send(data, channel);
    }

    /// <summary>Counts one packet or call against the rate limit; false when the limit is exceeded.</summary>
    internal bool Spend(double now)
    {
        saved = Math.Min(saved + (now - savedAt) * Allowance, MostSaved);
        savedAt = now;
        if (saved < 1)
            return false;

        saved--;
        return true;
    }

    /// <summary>Counts an invalid packet; true when there have been too many.</summary>
    internal bool Strike(string what)
    {
        log.Warning($"Ignored invalid data from {this}: {what}", this);
        return ++strikes >= MostStrikes;
    }
}
