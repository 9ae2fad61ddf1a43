using System.Diagnostics;
using Borvane.Engine;

namespace Borvane.Network;

/// <summary>The server's side of all connections: accepts clients, and closes their connections.</summary>
public sealed class ServerManager : ILinkListener
{
    private const double PatienceWithStrangers = 5;

    /// <summary>A client that has named its player may have to wait for its seat.</summary>
    private const double PatienceWithPlayers = 30;
    private const double LastWords = 0.5;

    private readonly NetworkManager network;
    private readonly ByteWriter writer = new();
    private readonly List<Connection> connections = [];
    private readonly Dictionary<int, Connection> clients = [];
    private Transport[] transports = [];
    private int lastClientId = -1;

    internal ServerManager(NetworkManager network)
    {
        this.network = network;
        Packets = new ServerPackets(network);
    }

    /// <summary>Raised for each transport at every change of the state, with the transport's index.</summary>
    public event Action<LocalConnectionState, int>? ConnectionStateChanged;

    /// <summary>Raised when a client has been accepted.</summary>
    public event Action<Connection>? ClientStarted;

    /// <summary>Raised when a client has left, after its objects are despawned and it has left its scenes.</summary>
    public event Action<Connection>? ClientStopped;

    public LocalConnectionState State { get; private set; }

    /// <summary>Whether the server runs. Stays true until its last stop callback has returned.</summary>
    public bool IsActive => State is LocalConnectionState.Started or LocalConnectionState.Stopping;

    /// <summary>The accepted clients, by client id.</summary>
    public IReadOnlyDictionary<int, Connection> Clients => clients;

    public IReadOnlyList<Transport> Transports => transports;

    internal List<Connection> Admitted { get; } = [];

    internal ServerPackets Packets { get; }

    /// <summary>Listens on a port, and with each further transport on the next one. False when one of them is taken.</summary>
    public bool Start(int port)
    {
        if (State != LocalConnectionState.Stopped)
            return State == LocalConnectionState.Started;

        transports = [.. network.Transports.Listening()];
        lastClientId = -1;
        Change(LocalConnectionState.Starting);
        for (var i = 0; i < transports.Length; i++)
        {
            transports[i].BindAddress = network.Transports.BindAddress;
            var own = port == 0 ? 0 : port + i;
            if (own is >= 0 and <= ushort.MaxValue && transports[i].Listen(own))
                continue;

            network.Log.Error($"The server can't listen on port {own}: stop the program that uses it, or choose another port.", network);
            StopTransports();
            Change(LocalConnectionState.Stopped);
            return false;
        }

        network.BeginSide();
        Change(LocalConnectionState.Started);
        return true;
    }

    /// <summary>Closes all connections and frees the ports before it returns.</summary>
    public void Stop()
    {
        if (State != LocalConnectionState.Started)
            return;

        Change(LocalConnectionState.Stopping);
        network.Send();
        foreach (var connection in connections.ToArray())
            SayGoodbye(connection);

        WaitForLastWords();
        foreach (var connection in connections.ToArray())
            End(connection);

        network.Objects.StopServer();
        StopTransports();
        network.EndSide();
        Change(LocalConnectionState.Stopped);
    }

    /// <summary>
    /// Sets the handler for one type of message. It only gets messages of clients that are not accepted yet when
    /// <paramref name="fromStrangers"/> is set.
    /// </summary>
    public void Register<T>(Action<Connection, T> handler, bool fromStrangers = false) => Packets.Messages.Register(handler, fromStrangers);

    public void Send<T>(Connection to, T message)
    {
        writer.Clear();
        MessageTable.Write(writer, message);
        to.Send(writer.Written, Channel.Reliable);
    }

    /// <summary>Disconnects a client. The reason is logged, but not sent. Does nothing if the connection is being closed already.</summary>
    public void Kick(Connection connection, LogLevel level, string why)
    {
        if (connection.ClosesAt is not null)
            return;

        network.Log.Write(level, why, connection);
        Disconnect(connection);
    }

    /// <summary>Closes a connection when everything sent to it has arrived, or at once.</summary>
    public void Disconnect(Connection connection, bool atOnce = false)
    {
        if (atOnce)
            End(connection);
        else
            SayGoodbye(connection);
    }

    /// <summary>
    /// Binds a connection to a player's name until it ends. False when it already has another name, or when another open
    /// connection has this one.
    /// </summary>
    public bool Identify(Connection connection, string name)
    {
        if (connection.Name is null && !connections.Exists(other => other.ClosesAt is null && other.Name == name))
            connection.Name = name;

        return connection.Name == name;
    }

    void ILinkListener.Opened(Link link) =>
        connections.Add(new Connection(link, network.World.Clock.Time, network.Log));

    void ILinkListener.Received(Link link, ReadOnlySpan<byte> data, Channel channel)
    {
        // Ignores what arrives while the server stops: the packet before this one may have stopped it.
        if (State != LocalConnectionState.Started || data.Length == 0 || link.User is not Connection { ClosesAt: null } connection)
            return;

        try
        {
            Packets.Read(connection, data, channel);
        }
        catch (Exception error)
        {
            // The packets after this one belong to other clients.
            network.Log.Exception(error, connection);
        }
    }

    void ILinkListener.Closed(Link link)
    {
        if (link.User is Connection connection)
            End(connection);
    }

    internal void Poll()
    {
        foreach (var transport in transports)
            transport.Poll(this);

        network.World.Ticks.IsFlooded = Array.Exists(transports, static transport => transport.IsFlooded);
        var now = network.World.Clock.Time;
        for (var i = connections.Count - 1; i >= 0; i--)
        {
            // Closing one connection may close others.
            if (i >= connections.Count)
                continue;

            var connection = connections[i];
            var patience = connection.Name is null ? PatienceWithStrangers : PatienceWithPlayers;
            if (connection.ClosesAt <= now || (!connection.IsAuthenticated && now - connection.OpenedAt > patience))
                End(connection);
        }
    }

    internal void Flush()
    {
        foreach (var transport in transports)
            transport.Flush();
    }

    internal void Admit(Connection connection, bool authenticated)
    {
        if (connection.IsAuthenticated || connection.ClosesAt is not null)
            return;

        if (!authenticated)
        {
            SayGoodbye(connection);
            return;
        }

        connection.ClientId = ++lastClientId;
        connection.IsAuthenticated = true;
        connection.Presence.Join(1);
        clients.Add(connection.ClientId, connection);
        Admitted.Add(connection);
        writer.Clear();
        writer.WriteByte((byte)PacketKind.Admitted);
        writer.WriteSigned(connection.ClientId);
        writer.WriteUnsigned(network.World.Ticks.Tick);
        connection.Send(writer.Written, Channel.Reliable);
        network.Scenes.Welcome(connection);
        network.Log.Tell(ClientStarted, started => started(connection));
    }

    /// <summary>Closes the connection of a client that sends invalid packets.</summary>
    internal void Close(Connection connection, string why)
    {
        if (!connection.IsActive)
            return;

        network.Log.Warning($"Disconnected {connection}: {why}", connection);
        End(connection);
    }

    private void SayGoodbye(Connection connection)
    {
        if (connection.ClosesAt is not null)
            return;

        connection.Send([(byte)PacketKind.Goodbye], Channel.Reliable);
        connection.ClosesAt = network.World.Clock.Time + LastWords;
    }

    private void WaitForLastWords()
    {
        Flush();
        if (!transports.All(transport => transport.IsRealTime))
            return;

        var watch = Stopwatch.StartNew();
        while (connections.Count > 0 && watch.Elapsed.TotalSeconds < LastWords)
        {
            foreach (var transport in transports)
                transport.Poll(this);

            Thread.Sleep(1);
            Flush();
        }
    }

    private void End(Connection connection)
    {
        if (!connections.Remove(connection))
            return;

        // Marked inactive before its objects are despawned; the connection itself is closed last.
        connection.IsActive = false;
        connection.ClosesAt ??= 0;
        if (connection.IsAuthenticated)
        {
            network.Objects.DespawnOwnedBy(connection);
            network.Scenes.Leave(connection);
            clients.Remove(connection.ClientId);
            Admitted.Remove(connection);
            network.Log.Tell(ClientStopped, stopped => stopped(connection));
        }

        connection.Link.Close();
    }

    private void StopTransports()
    {
        foreach (var transport in transports)
            transport.Stop();
    }

    private void Change(LocalConnectionState state)
    {
        State = state;
        for (var i = 0; i < transports.Length; i++)
            network.Log.Tell(ConnectionStateChanged, changed => changed(state, i));
    }
}
