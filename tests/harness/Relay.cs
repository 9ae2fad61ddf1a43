using System.Net;
using System.Net.Sockets;

namespace Borvane.Tests;

/// <summary>
/// A man in the middle between an honest client and its server: it records the client's packets, and can send packets in the name
/// of both.
/// </summary>
public sealed class Relay : IDisposable
{
    private const int MostKept = 2000;

    private readonly Socket outside = NewSocket();
    private readonly Socket inside = NewSocket();
    private readonly List<byte[]> kept = [];
    private readonly EndPoint server;
    private EndPoint? client;

    public Relay(int port)
    {
        server = new IPEndPoint(IPAddress.Loopback, port);
        new Thread(() => Pass(outside, toServer: true)) { IsBackground = true }.Start();
        new Thread(() => Pass(inside, toServer: false)) { IsBackground = true }.Start();
    }

    /// <summary>The port to which the client connects.</summary>
    public int Port => ((IPEndPoint)outside.LocalEndPoint!).Port;

    /// <summary>Returns a random recorded packet of the client.</summary>
    public byte[] Overheard(Random random)
    {
        lock (kept)
            return kept[random.Next(kept.Count)];
    }

    public void SendToServer(byte[] packet) => inside.SendTo(packet, server);

    public void SendToClient(byte[] packet) => outside.SendTo(packet, client!);

    public void Dispose()
    {
        outside.Dispose();
        inside.Dispose();
    }

    private static Socket NewSocket()
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        socket.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        return socket;
    }

    private void Pass(Socket from, bool toServer)
    {
        var buffer = new byte[2048];
        try
        {
            while (true)
            {
                EndPoint sender = new IPEndPoint(IPAddress.Any, 0);
                var packet = buffer.AsSpan(0, from.ReceiveFrom(buffer, ref sender));
                if (toServer)
                    Keep(sender, packet);

                if (toServer)
                    inside.SendTo(packet, SocketFlags.None, server);
                else if (client is not null)
                    outside.SendTo(packet, SocketFlags.None, client);
            }
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // The sockets were closed at the end of the benchmark.
        }
    }

    private void Keep(EndPoint sender, ReadOnlySpan<byte> packet)
    {
        client = sender;
        lock (kept)
        {
            if (kept.Count < MostKept)
                kept.Add(packet.ToArray());
        }
    }
}
