using Borvane.Engine;

namespace Borvane.Network;

/// <summary>One client, as the server knows it; on a client, itself.</summary>
public sealed class Connection
{
    private const int MostStrikes = 10;

    /// <summary>Packets and calls a second: several times what it takes to play. After a stall many seconds' worth come at once.</summary>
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

    /// <summary>Counted from 0 and never used twice by one server; -1 before it was let in.</summary>
    public int ClientId { get; internal set; } = -1;

    public string Address => Link.Address;

    /// <summary>Whose it is; none until it was identified, and never changed after that.</summary>
    public string? Name { get; internal set; }

    /// <summary>It was let in; before that only messages for strangers are read.</summary>
    public bool IsAuthenticated { get; internal set; }

    /// <summary>False from the moment when it leaves, before anything of it is torn down.</summary>
    public bool IsActive { get; internal set; } = true;

    public long BytesReceived { get; internal set; }

    public long BytesSent { get; private set; }

    internal Link Link { get; }

    internal double OpenedAt { get; }

    /// <summary>When it closes whether or not its last words arrived; none while it stays.</summary>
    internal double? ClosesAt { get; set; }

    internal bool HasGreeted { get; set; }

    internal Presence Presence { get; } = new();

    /// <summary>The batches of which it has had every one since they began.</summary>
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

    /// <summary>Takes up a little of the server's time; false when it wants more than its share.</summary>
    internal bool Spend(double now)
    {
        saved = Math.Min(saved + (now - savedAt) * Allowance, MostSaved);
        savedAt = now;
        if (saved < 1)
            return false;

        saved--;
        return true;
    }

    /// <summary>Counts what no honest peer sends; true when it was once too often.</summary>
    internal bool Strike(string what)
    {
        log.Warning($"Skipped from {this}: {what}", this);
        return ++strikes >= MostStrikes;
    }
}
