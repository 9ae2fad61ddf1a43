using System.Runtime.InteropServices;

namespace Borvane.Network;

/// <summary>
/// Client-side prediction: the owner simulates its input at once and sends it as a record. The server runs one record a tick and
/// answers with the resulting state. Each packet repeats the last records, so that a lost packet loses no input.
/// </summary>
/// <param name="component">The component that simulates.</param>
public sealed class InputPrediction<TRecord, TState>(NetworkComponent component) : IInputPrediction
    where TRecord : struct, IInputRecord<TRecord>
    where TState : struct
{
    private const int SentAtOnce = 5;
    private const int MostWaiting = 15;
    private const int Crowd = 8;
    private const int MostUnconfirmed = 90;
    private const int CorrectionRepeats = 3;
    private const int IdleRepeats = 2;

    /// <summary>Seconds by which an owner's tick count may be ahead: a server that stalls does not catch up.</summary>
    private const double MostAhead = 60;
    private const double FastestPace = 1.1;

    private readonly ByteWriter packet = new(512);
    private readonly List<TRecord> unconfirmed = [];
    private readonly List<(TRecord Record, ViewTick View)> waiting = [];
    private readonly TRecord[] received = new TRecord[SentAtOnce];
    private TRecord taken;

    /// <summary>What the owner saw when it made its newest record.</summary>
    private ViewTick seen;

    private uint newestReceived;
    private SkippedTicks skippedTicks;
    private int idleLeft;
    private int correctionsLeft;
    private TState answer;
    private uint answerTick;
    private TState? correction;

    /// <summary>The owner's tick of the record that ran last, on either side.</summary>
    public uint LastReplicateTick { get; private set; }

    /// <summary>The owner's tick to which the newest correction belongs; 0 before the first.</summary>
    public uint LastReconcileTick { get; private set; }

    /// <summary>What the owner saw when it made the record that the server runs.</summary>
    public ViewTick View { get; private set; }

    /// <summary>Records that the server has not answered yet, oldest first.</summary>
    public ReadOnlySpan<TRecord> Unconfirmed => CollectionsMarshal.AsSpan(unconfirmed);

    /// <summary>
    /// On the owner: takes the newest correction, if there is a new one. Drops the records that it answers; the others are to be
    /// replayed on top of it.
    /// </summary>
    public bool TryTakeCorrection(out TState state)
    {
        state = correction.GetValueOrDefault();
        if (correction is null)
            return false;

        correction = null;
        var answered = unconfirmed.Count - 1;
        while (answered >= 0 && unconfirmed[answered].ReplicateTick != LastReconcileTick)
            answered--;

        // Without a match the answered record is no longer kept; then the others are dropped too.
        unconfirmed.RemoveRange(0, answered < 0 ? unconfirmed.Count : answered + 1);
        return true;
    }

    /// <summary>
    /// On the owner: sends this tick's record, stamped with the tick. When the player becomes idle, the last records are repeated
    /// twice; after that nothing is sent.
    /// </summary>
    public TRecord Send(TRecord record, bool hasMoved)
    {
        if (record.Equals(default) && !hasMoved)
        {
            if (idleLeft == 0)
            {
                // Nothing is sent, so no records wait on the server and the ticks can run at normal speed.
                KeepOwnPace();
                return record;
            }

            idleLeft--;
            SendPacket();
            return record;
        }

        record.ReplicateTick = component.Time!.LocalTick;
        seen = component.Time.ViewTick;
        LastReplicateTick = record.ReplicateTick;
        idleLeft = IdleRepeats;
        if (unconfirmed.Count == MostUnconfirmed)
            unconfirmed.RemoveAt(0);

        unconfirmed.Add(record);
        SendPacket();
        return record;
    }

    /// <summary>
    /// On the server: takes the record to run in this tick. False when none has arrived; the record is then the default one,
    /// which simulates nothing.
    /// </summary>
    public bool TryTake(out TRecord record)
    {
        record = default;
        if (waiting.Count > Crowd)
            LoseOne();

        if (waiting.Count == 0)
            return false;

        (record, View) = waiting[0];
        waiting.RemoveAt(0);
        taken = record;
        LastReplicateTick = record.ReplicateTick;
        if (component.Owner is { } owner)
            owner.ConfirmedRecord = record.ReplicateTick;

        return true;
    }

    /// <summary>On the server: answers the record that was just run, three times in all, the last time reliably.</summary>
    public void Correct(TState state)
    {
        answer = state;
        answerTick = LastReplicateTick;
        correctionsLeft = CorrectionRepeats;
    }

    /// <summary>Call this on the server in each tick, after the simulation.</summary>
    public void SendCorrection()
    {
        if (correctionsLeft == 0 || component.Owner is not { IsActive: true } owner)
            return;

        correctionsLeft--;
        packet.Clear();
        packet.WriteByte((byte)PacketKind.Correction);
        packet.WriteInt16((short)component.ObjectId);
        packet.WriteByte((byte)waiting.Count);
        Codec<TState>.Write(packet, answer);
        packet.WriteUnsigned(answerTick);
        owner.Send(packet.Written, correctionsLeft == 0 ? Channel.Reliable : Channel.Unreliable);
    }

    void IInputPrediction.ReadRecords(ByteReader reader)
    {
        var view = new ViewTick(reader.ReadUInt32(), Math.Min(reader.ReadByte(), (byte)99));
        var count = reader.ReadByte();
        if (count > SentAtOnce)
            reader.Fail($"{count} input records are too many for one packet");

        for (var i = 0; i < count && !reader.HasFailed; i++)
            received[i] = Codec<TRecord>.Read(reader);

        if (reader.HasFailed || count == 0)
            return;

        var newest = received[count - 1].ReplicateTick;
        foreach (var record in received.AsSpan(0, count))
        {
            if (record.ReplicateTick <= newestReceived || record.ReplicateTick > NewestPossible
                || !skippedTicks.Allow(record.ReplicateTick - newestReceived, component.World.Clock.UtcNow, 1 / component.Time!.TickDelta))
                continue;

            newestReceived = record.ReplicateTick;
            if (waiting.Count == MostWaiting)
                LoseOne();

            // The view belongs to the newest record. The others repeat earlier ticks, when the owner saw an earlier moment.
            var age = newest - record.ReplicateTick;
            waiting.Add((record, view with { Tick = view.Tick - Math.Min(view.Tick, age) }));
        }
    }

    void IInputPrediction.ReadCorrection(ByteReader reader)
    {
        var waitingThere = reader.ReadByte();
        var state = Codec<TState>.Read(reader);
        var tick = reader.ReadUInt32();
        if (reader.HasFailed || tick <= LastReconcileTick)
            return;

        KeepPace(waitingThere);
        correction = state;
        LastReconcileTick = tick;
    }

    void IInputPrediction.Reset()
    {
        unconfirmed.Clear();
        waiting.Clear();
        taken = default;
        newestReceived = 0;
        skippedTicks = default;
        idleLeft = 0;
        correctionsLeft = 0;
        correction = null;
        LastReconcileTick = 0;
        LastReplicateTick = 0;
        View = default;
        KeepOwnPace();
    }

    /// <summary>Drops one waiting record to catch up after a stall of the client, if possible one that changes no button.</summary>
    private void LoseOne()
    {
        var before = taken;
        for (var i = 0; i < waiting.Count; i++)
        {
            var record = waiting[i].Record;
            if (record.HoldsSameAs(before))
            {
                waiting.RemoveAt(i);
                return;
            }

            before = record;
        }

        waiting.RemoveAt(0);
    }

    /// <summary>The highest tick that the owner can have reached. Owners count their ticks from when they connect.</summary>
    private double NewestPossible =>
        ((component.World.Clock.Time - component.Owner!.OpenedAt) * FastestPace + MostAhead) / component.Time!.TickDelta;

    /// <summary>
    /// Keeps one or two records waiting on the server, so that a late packet does not stop the character there: the owner's ticks
    /// run slightly faster while none waits, and slower while they pile up.
    /// </summary>
    private void KeepPace(int waitingThere) =>
        component.World.Ticks.Speed = waitingThere switch
        {
            0 => 1.05,
            <= 2 => 1,
            <= 4 => 0.99,
            _ => 0.95,
        };

    private void KeepOwnPace() => component.World.Ticks.Speed = 1;

    private void SendPacket()
    {
        if (unconfirmed.Count == 0 || component.Network?.Client.Connection is not { IsAuthenticated: true } connection)
            return;

        packet.Clear();
        packet.WriteByte((byte)PacketKind.Records);
        packet.WriteInt16((short)component.ObjectId);
        packet.WriteUnsigned(seen.Tick);
        packet.WriteByte((byte)seen.Percent);
        var first = Math.Max(0, unconfirmed.Count - SentAtOnce);
        packet.WriteByte((byte)(unconfirmed.Count - first));
        for (var i = first; i < unconfirmed.Count; i++)
            Codec<TRecord>.Write(packet, unconfirmed[i]);

        connection.Send(packet.Written, Channel.Unreliable);
    }
}
