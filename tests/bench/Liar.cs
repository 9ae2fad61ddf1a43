using Borvane.Network;

namespace Borvane.Bench;

/// <summary>
/// A client that completes the handshake, and then sends random bytes and valid messages that it has no right to send.
/// </summary>
public sealed class Liar : ILinkListener, IDisposable
{
    private const byte Hello = 1;
    private const byte Calls = 8;
    private const byte SceneReady = 9;
    private const byte Time = 10;
    private const byte Records = 12;

    private readonly UdpTransport transport = new();
    private readonly ByteWriter packet = new();
    private readonly byte[] rubbish = new byte[1000];
    private Link? link;

    public Liar(int port, uint content)
    {
        packet.WriteByte(Hello);
        packet.WriteUnsigned(NetworkManager.Protocol);
        packet.WriteUnsigned(content);
        transport.Connect("127.0.0.1", port, packet.Written.ToArray());
    }

    /// <summary>Whether the server has closed the connection.</summary>
    public bool IsClosed { get; private set; }

    /// <summary>Sends up to <paramref name="count"/> forged packets while it is connected, and returns their number.</summary>
    public int Lie(Random random, int count)
    {
        transport.Poll(this);
        transport.Flush();
        for (var i = 0; i < count; i++)
        {
            if (link is null || IsClosed)
                return i;

            Write(random);
            link.Send(packet.Written, random.Next(4) == 0 ? Channel.Reliable : Channel.Unreliable);
        }

        return count;
    }

    public void Opened(Link opened) => link = opened;

    public void Received(Link from, ReadOnlySpan<byte> data, Channel channel)
    {
    }

    public void Closed(Link closed) => IsClosed = true;

    public void Dispose() => transport.Stop();

    private void Write(Random random)
    {
        packet.Clear();
        var objectId = (short)random.Next(5);
        switch (random.Next(40))
        {
            case 0:
                var length = random.Next(rubbish.Length);
                random.NextBytes(rubbish.AsSpan(0, length));
                packet.WriteByte((byte)random.Next(16));
                packet.WriteBytes(rubbish.AsSpan(0, length));
                break;
            case < 10:
                packet.WriteByte(Calls);
                packet.WriteInt16(4);
                packet.WriteInt16(objectId);
                packet.WriteInt16(0);
                break;
            case < 20:
                packet.WriteByte(SceneReady);
                packet.WriteByte((byte)random.Next(40));
                break;
            case < 30:
                packet.WriteByte(Time);
                packet.WriteDouble(random.NextDouble() * 1e9);
                break;
            default:
                packet.WriteByte(Records);
                packet.WriteInt16(objectId);
                packet.WriteUnsigned(uint.MaxValue);
                packet.WriteInt16(0);
                break;
        }
    }
}
