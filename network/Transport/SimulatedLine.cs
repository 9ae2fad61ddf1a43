using System.Buffers;

namespace Borvane.Network;

/// <summary>
/// One direction of a simulated bad connection. Unreliable packets are delayed, lost, duplicated and reordered. Reliable ones are
/// late by a round trip for each loss, and hold up those behind them.
/// </summary>
public sealed class SimulatedLine(LinkConditions conditions, int seed)
{
    private readonly Random random = new(conditions.Seed * 31 + seed);
    private readonly PriorityQueue<Packet, (double Due, long Number)> underway = new();
    private double lastReliable;
    private long lastNumber;

    public void Send(ReadOnlySpan<byte> data, Channel channel, double now)
    {
        if (channel == Channel.Reliable)
        {
            var due = now + Delay();
            while (random.NextDouble() < conditions.Loss)
                due += conditions.RoundTrip / 1000 + 0.02;

            lastReliable = Math.Max(lastReliable, due);
            Add(data, channel, lastReliable);
            return;
        }

        if (random.NextDouble() < conditions.Loss)
            return;

        Add(data, channel, now + Delay());
        if (random.NextDouble() < conditions.Duplicates)
            Add(data, channel, now + Delay());
    }

    /// <summary>Takes the next packet that has arrived. Give its buffer back with <see cref="Packet.Return"/>.</summary>
    public bool TryTake(double now, out Packet packet)
    {
        if (!underway.TryPeek(out packet, out var key) || key.Due > now + 1e-9)
            return false;

        underway.Dequeue();
        return true;
    }

    private double Delay() => (conditions.RoundTrip / 2 + random.NextDouble() * conditions.Jitter) / 1000;

    private void Add(ReadOnlySpan<byte> data, Channel channel, double due)
    {
        var buffer = ArrayPool<byte>.Shared.Rent(data.Length);
        data.CopyTo(buffer);
        underway.Enqueue(new Packet(buffer, data.Length, channel), (due, ++lastNumber));
    }

    public readonly record struct Packet(byte[] Buffer, int Length, Channel Channel)
    {
        public ReadOnlySpan<byte> Data => Buffer.AsSpan(0, Length);

        public void Return() => ArrayPool<byte>.Shared.Return(Buffer);
    }
}
