namespace Borvane.Network;

/// <summary>Connects worlds within one process, with simulated latency and packet loss. A test sets its time.</summary>
public sealed class MemoryNetwork(LinkConditions? conditions = null)
{
    private readonly Dictionary<int, MemoryTransport> listening = [];
    private int lastSeed;

    public LinkConditions Conditions { get; set; } = conditions ?? LinkConditions.Perfect;

    public double Time { get; set; }

    public Transport NewTransport() => new MemoryTransport(this);

    private sealed class MemoryTransport(MemoryNetwork network) : Transport
    {
        private readonly List<End> ends = [];
        private readonly List<End> polled = [];

        public override string TypeName => "Memory";

        public override bool IsRealTime => false;

        public override bool Listen(int port)
        {
            if (!network.listening.TryAdd(port, this))
                return false;

            Port = port;
            return true;
        }

        public override void Connect(string host, int port, ReadOnlyMemory<byte> greeting)
        {
            Port = port;
            var own = new End(network, $"{host}:{port}");
            ends.Add(own);
            if (!network.listening.TryGetValue(port, out var other))
            {
                own.Close();
                return;
            }

            var far = new End(network, $"memory:{++network.lastSeed}");
            own.Join(far, ++network.lastSeed);
            other.ends.Add(far);
            if (!greeting.IsEmpty)
                own.Send(greeting.Span, Channel.Reliable);
        }

        public override void Poll(ILinkListener listener)
        {
            // A copy, because links may be added and removed while their packets are read.
            polled.Clear();
            polled.AddRange(ends);
            foreach (var end in polled)
            {
                end.Poll(listener);
                if (end.IsOver)
                    ends.Remove(end);
            }
        }

        public override void Stop()
        {
            foreach (var end in ends)
                end.Close();

            ends.Clear();
            if (network.listening.TryGetValue(Port, out var present) && present == this)
                network.listening.Remove(Port);

            Port = 0;
        }
    }

    private sealed class End(MemoryNetwork network, string address) : Link
    {
        private End? other;
        private SimulatedLine? incoming;
        private bool hasOpened;
        private bool isClosed;
        private double? otherClosedAt;

        public override string Address => address;

        public bool IsOver { get; private set; }

        public void Join(End far, int seed)
        {
            other = far;
            far.other = this;
            incoming = new SimulatedLine(network.Conditions, seed);
            far.incoming = new SimulatedLine(network.Conditions, -seed);
        }

        public override void Send(ReadOnlySpan<byte> data, Channel channel)
        {
            if (!isClosed)
                other?.incoming!.Send(data, channel, network.Time);
        }

        public override void Close()
        {
            if (isClosed)
                return;

            isClosed = true;
            if (other is not null)
                other.otherClosedAt ??= network.Time + network.Conditions.RoundTrip / 2000;
        }

        public void Poll(ILinkListener listener)
        {
            if (!hasOpened && !isClosed)
            {
                hasOpened = true;
                listener.Opened(this);
            }

            while (!isClosed && incoming!.TryTake(network.Time, out var packet))
            {
                listener.Received(this, packet.Data, packet.Channel);
                packet.Return();
            }

            if (!isClosed && !(otherClosedAt <= network.Time))
                return;

            isClosed = true;
            IsOver = true;
            listener.Closed(this);
        }
    }
}
