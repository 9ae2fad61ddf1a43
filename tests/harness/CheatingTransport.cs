using Borvane.Game.Character;
using Borvane.Network;

namespace Borvane.Tests;

/// <summary>Changes an input record, and the tick at which the client claims to have seen the match.</summary>
public delegate void Cheat(ref InputData record, ref ViewTick view);

/// <summary>Wraps the transport of an honest client, to manipulate its input records and to send further packets.</summary>
public sealed class CheatingTransport(Transport inner, Func<Cheat?> cheat) : TappedTransport(inner)
{
    /// <summary>The type of packets that contain input records.</summary>
    private const byte Records = 12;

    private ManipulatedLink? link;

    /// <summary>Sends a packet in the name of the client.</summary>
    public void Say(ReadOnlySpan<byte> packet) => link!.Send(packet, Channel.Reliable);

    public override void Opened(Link opened) => base.Opened(link = new ManipulatedLink(opened, cheat));

    public override void Received(Link from, ReadOnlySpan<byte> data, Channel channel) => base.Received(link!, data, channel);

    public override void Closed(Link closed) => base.Closed(link ?? closed);

    private sealed class ManipulatedLink(Link link, Func<Cheat?> cheat) : Link
    {
        private readonly ByteReader reader = new();
        private readonly ByteWriter writer = new();

        public override string Address => link.Address;

        public override void Send(ReadOnlySpan<byte> data, Channel channel)
        {
            if (data[0] != Records || cheat() is not { } change)
            {
                link.Send(data, channel);
                return;
            }

            reader.Load(data);
            writer.Clear();
            writer.WriteByte(reader.ReadByte());
            writer.WriteInt16(reader.ReadInt16());
            var view = new ViewTick(reader.ReadUInt32(), reader.ReadByte());
            var records = new InputData[reader.ReadByte()];
            for (var i = 0; i < records.Length; i++)
            {
                records[i] = Codec<InputData>.Read(reader);
                var seen = view;
                change(ref records[i], ref seen);
                if (i == records.Length - 1)
                    view = seen;
            }

            writer.WriteUnsigned(view.Tick);
            writer.WriteByte((byte)view.Percent);
            writer.WriteByte((byte)records.Length);
            foreach (var record in records)
                Codec<InputData>.Write(writer, record);

            link.Send(writer.Written, channel);
        }

        public override void Close() => link.Close();
    }
}
