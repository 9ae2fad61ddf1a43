namespace Borvane.Network;

/// <summary>The roads of a process. Tests and the game's options exchange them.</summary>
public sealed class TransportSet
{
    /// <summary>What the server listens on, each one port above the one before.</summary>
    public Func<IReadOnlyList<Transport>> Listening { get; set; } = () => [new UdpTransport(), new WebSocketTransport()];

    public Func<Transport> Datagram { get; set; } = () => new UdpTransport();

    public Func<Transport> Websocket { get; set; } = () => new WebSocketTransport();
}
