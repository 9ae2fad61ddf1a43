using System.Net.Sockets;

namespace Borvane.Network;

/// <summary>The client's connection to a server. It always ends in <see cref="LocalConnectionState.Stopped"/>.</summary>
public sealed class ClientManager : ILinkListener
{
    private const double Patience = 5;

    /// <summary>Seconds without a tick until the client gives up: the transport stays connected when the server hangs.</summary>
    private const double PatienceWithSilence = 10;

    private readonly NetworkManager network;
    private readonly MessageTable messages = new();
    private readonly ByteReader reader = new();
    private readonly ByteWriter writer = new();
    private Transport? transport;
    private Transport? polled;
    private string address = "";
    private double startedAt;
    private Traffic reported;
    private double reportedAt;

    internal ClientManager(NetworkManager network) => this.network = network;

    /// <summary>Raised at every change. A handler may remove itself while it runs.</summary>
    public event Action<LocalConnectionState>? ConnectionStateChanged;

    /// <summary>Raised once a second while connected, with the bytes transferred since the last time.</summary>
    public event Action<Traffic>? TrafficReported;

    public LocalConnectionState State { get; private set; }

    /// <summary>Whether the client runs. Stays true until its last stop callback has returned.</summary>
    public bool IsActive => State is LocalConnectionState.Started or LocalConnectionState.Stopping;

    /// <summary>The connection to the server; null while there is none.</summary>
    public Connection? Connection { get; private set; }

    public int ClientId => Connection?.ClientId ?? -1;

    /// <summary>Why the server refused this client, in a sentence; null when it did not.</summary>
    public string? Refusal { get; private set; }

    /// <summary>Why connecting failed or the connection was lost, in a sentence; null when the server closed it.</summary>
    public string? Failure { get; private set; }

    private string NoAnswer => $"No match server answers at {address}. Check the address, and whether the server is running.";

    /// <summary>Connects to the server in <see cref="TransportSet.Server"/>. Does nothing when the client already runs.</summary>
    public void Start()
    {
        var transports = network.Transports;
        var server = transports.Server;
        if (transports.ClientUsesWebsocket)
            Start(server.Host, server.Port + 1, transports.Websocket(server.IsSecure));
        else
            Start(server.Host, server.Port);
    }

    /// <summary>Connects to a server. Does nothing when the client already runs.</summary>
    public void Start(string host, int port, Transport? over = null)
    {
        if (State != LocalConnectionState.Stopped)
            return;

        var started = transport = over ?? network.Transports.Datagram();
        address = $"{host}:{port}";
        startedAt = network.World.Clock.Time;
        Refusal = null;
        Failure = null;
        network.BeginSide();
        Change(LocalConnectionState.Starting);
        // A listener may have stopped the client, or started another connection.
        if (transport == started)
            Connect(started, host, port);
    }

    public void Stop()
    {
        if (State is LocalConnectionState.Stopped or LocalConnectionState.Stopping)
            return;

        Connection?.Send([(byte)PacketKind.Goodbye], Channel.Reliable);
        transport?.Flush();
        Finish();
    }

    /// <summary>Sets the handler for one type of message from the server.</summary>
    public void Register<T>(Action<T> handler) => messages.Register<T>((_, message) => handler(message), fromStrangers: true);

    public void Send<T>(T message)
    {
        writer.Clear();
        MessageTable.Write(writer, message);
        Connection?.Send(writer.Written, Channel.Reliable);
    }

    void ILinkListener.Opened(Link link)
    {
        if (polled != transport)
            return;

        Connection = new Connection(link, network.World.Clock.Time, network.Log);
        reported = default;
        reportedAt = network.World.Clock.Time;
    }

    void ILinkListener.Received(Link link, ReadOnlySpan<byte> data, Channel channel)
    {
        if (Connection is not { } connection || link != connection.Link || data.Length == 0)
            return;

        connection.BytesReceived += data.Length;
        reader.Load(data);
        var kind = (PacketKind)reader.ReadByte();
        try
        {
            Read(connection, kind);
        }
        catch (Exception error)
        {
            // The packets after this one still have to be read.
            network.Log.Exception(error, network);
        }

        if (reader.HasFailed)
            network.Log.Warning($"Ignored invalid data from the server: {reader.Failure} ({kind})", network);
    }

    void ILinkListener.Closed(Link link)
    {
        // The previous connection may report its end after the next one has begun.
        if (polled != transport)
            return;

        if (State == LocalConnectionState.Starting && Refusal is null)
            Fail(NoAnswer);
        else
            Finish();
    }

    internal void Poll()
    {
        polled = transport;
        polled?.Poll(this);
        ReportTraffic();
        if (State == LocalConnectionState.Started && network.Time.Silence > PatienceWithSilence)
            Fail("The match server has stopped answering.");

        if (State == LocalConnectionState.Starting && network.World.Clock.Time - startedAt >= Patience)
            Fail(NoAnswer);
    }

    internal void Flush() => transport?.Flush();

    private void Connect(Transport over, string host, int port)
    {
        try
        {
            over.Connect(host, port, Greet());
        }
        catch (Exception error) when (error is ArgumentException or FormatException or InvalidOperationException or SocketException)
        {
            Fail($"Can't connect to a match server at '{address}': {error.Message}");
        }
    }

    private byte[] Greet()
    {
        writer.Clear();
        writer.WriteByte((byte)PacketKind.Hello);
        writer.WriteUnsigned(NetworkManager.Protocol);
        writer.WriteUnsigned(network.ContentHash);
        return writer.Written.ToArray();
    }

    private void ReportTraffic()
    {
        var now = network.World.Clock.Time;
        if (Connection is not { } connection || now - reportedAt < 1)
            return;

        var total = new Traffic(connection.BytesReceived, connection.BytesSent);
        var passed = new Traffic(total.BytesReceived - reported.BytesReceived, total.BytesSent - reported.BytesSent);
        reported = total;
        reportedAt = now;
        Tell(passed);

        // A function of its own, so that the closure is only allocated when there is something to report, not in every frame.
        void Tell(Traffic traffic) => network.Log.Tell(TrafficReported, told => told(traffic));
    }

    private void Read(Connection connection, PacketKind kind)
    {
        switch (kind)
        {
            case PacketKind.Welcome:
                connection.HasGreeted = true;
                Change(LocalConnectionState.Started);
                break;
            case PacketKind.Refused:
                Refuse(reader.ReadUInt32(), reader.ReadUInt32());
                break;
            case PacketKind.Admitted:
                connection.ClientId = reader.ReadInt32();
                connection.IsAuthenticated = true;
                network.Time.Heard(reader.ReadUInt32());
                break;
            case PacketKind.Message:
                if (messages.Read(connection, reader) is { } fault)
                    reader.Fail(fault);
                break;
            case PacketKind.Batch or PacketKind.FirstBatch:
                network.Objects.ReadBatch(reader, isFirst: kind == PacketKind.FirstBatch);
                break;
            case PacketKind.Poses:
                network.Objects.ReadPoses(reader);
                break;
            case PacketKind.Correction:
                network.Objects.ReadCorrection(reader);
                break;
            case PacketKind.Time:
                network.Time.ReadAnswer(reader);
                break;
            case PacketKind.Goodbye:
                Finish();
                break;
            default:
                reader.Fail($"unknown packet kind {(byte)kind}");
                break;
        }
    }

    private void Refuse(uint protocol, uint content)
    {
        Failure = Refusal = protocol != NetworkManager.Protocol
            ? "This server runs another version of the game. Update the older of the two."
            : "This server has different content. Install the same version of the game on both sides.";
        network.Log.Warning(
            $"{Refusal} (server: protocol {protocol}, content {content:x8}; here: {NetworkManager.Protocol}, {network.ContentHash:x8})",
            network);
    }

    private void Fail(string why)
    {
        Failure = why;
        network.Log.Warning(why, network);
        Finish();
    }

    private void Finish()
    {
        if (State is LocalConnectionState.Stopped or LocalConnectionState.Stopping)
            return;

        Change(LocalConnectionState.Stopping);
        if (Connection is { } connection)
            connection.IsActive = false;

        network.Objects.StopClient();
        transport?.Stop();
        transport = null;
        Connection = null;
        network.EndSide();
        Change(LocalConnectionState.Stopped);
    }

    private void Change(LocalConnectionState state)
    {
        State = state;
        network.Log.Tell(ConnectionStateChanged, changed => changed(state));
    }
}

/// <summary>Bytes from and to the server.</summary>
public readonly record struct Traffic(long BytesReceived, long BytesSent);
