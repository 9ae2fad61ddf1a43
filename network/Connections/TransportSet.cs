namespace Borvane.Network;

/// <summary>
/// Creates the transports of a process, and has the address of the server that its client joins. Tests and command-line options
/// change both.
/// </summary>
public sealed class TransportSet
{
    /// <summary>The transports on which the server listens, each on the port above the previous one's.</summary>
    public Func<IReadOnlyList<Transport>> Listening { get; set; } = () => [new UdpTransport(), new WebSocketTransport()];

    public Func<Transport> Datagram { get; set; } = () => new UdpTransport();

    /// <summary>The argument says whether the connection is encrypted.</summary>
    public Func<bool, Transport> Websocket { get; set; } = isSecure => new WebSocketTransport(isSecure);

    /// <summary>The IPv4 address on which the server listens. Only this machine can reach the loopback address.</summary>
    public string BindAddress { get; set; } = "0.0.0.0";

    /// <summary>For a host that plays alone: connects its client to its server within the process.</summary>
    public static TransportSet WithinProcess()
    {
        var line = new MemoryNetwork();
        return new() { Listening = () => [line.NewTransport(), line.NewTransport()], Datagram = line.NewTransport, Websocket = _ => line.NewTransport() };
    }

    /// <summary>The match server that the client joins.</summary>
    public ServerAddress Server { get; set; } = new("127.0.0.1", 0);

    /// <summary>Whether the client connects by WebSocket instead of UDP.</summary>
    public bool ClientUsesWebsocket { get; set; }
}

/// <summary>The address of a match server: UDP on this port, WebSocket on the next one.</summary>
public readonly record struct ServerAddress(string Host, int Port, bool IsSecure = false);
