using Borvane.Engine;

namespace Borvane.Network;

/// <summary>One client, as the server knows it; on a client, itself.</summary>
public sealed class Connection
{
    private const int MostStrikes = 10;
    private readonly Log log;
    private int strikes;

    internal Connection(Link link, int clientId, Log log)
    {
        Link = link;
        ClientId = clientId;
        this.log = log;
        link.User = this;
    }

    /// <summary>Counted from 0 and never used twice by one server.</summary>
    public int ClientId { get; internal set; }

    public string Address => Link.Address;

    /// <summary>Whose it is; none until it was identified, and never changed after that.</summary>
    public string? Name { get; internal set; }

    /// <summary>It was let in; before that only messages for strangers are read.</summary>
    public bool IsAuthenticated { get; internal set; }

    /// <summary>False from the moment when it leaves, before anything of it is torn down.</summary>
    public bool IsActive { get; internal set; } = true;

    /// <summary>The client half of this very process.</summary>
    public bool IsLocalClient { get; internal init; }

    /// <summary>Milliseconds to the other side and back.</summary>
    public int RoundTrip { get; internal set; }

    public long BytesReceived { get; internal set; }

    public long BytesSent { get; private set; }

    internal Link Link { get; }

    internal double OpenedAt { get; init; }

    /// <summary>When it closes whether or not its last words arrived; none while it stays.</summary>
    internal double? ClosesAt { get; set; }

    internal bool HasGreeted { get; set; }

    /// <summary>The networked scenes whose objects it knows, a bit for each; the first stands for objects without one.</summary>
    internal uint Groups { get; set; }

    /// <summary>Those whose objects it gets with the next batch.</summary>
    internal uint JoiningGroups { get; set; } = 1;

    /// <summary>The newest of its input records that the server has run.</summary>
    internal uint ConfirmedRecord { get; set; }

    public override string ToString() => $"client {ClientId} ({Address})";

    internal void Send(ReadOnlySpan<byte> data, Channel channel)
    {
        if (ClosesAt is not null)
            return;

        BytesSent += data.Length;
        Link.Send(data, channel);
    }

    /// <summary>Counts what no honest peer sends; true when it was once too often.</summary>
    internal bool Strike(string what)
    {
        log.Warning($"Skipped from {this}: {what}", this);
        return ++strikes >= MostStrikes;
    }
}
