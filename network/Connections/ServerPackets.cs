namespace Borvane.Network;

/// <summary>Reads the packets of clients. Invalid ones are counted, and too many close the connection.</summary>
internal sealed class ServerPackets(NetworkManager network)
{
    private const int LargestFromStranger = 1024;
    private const int LargestFromClient = 64 * 1024;

    private readonly ByteReader reader = new(onlyFinite: true);
    private readonly ByteWriter writer = new();

    public MessageTable Messages { get; } = new();

    public void Read(Connection connection, ReadOnlySpan<byte> data, Channel channel)
    {
        if (!Bears(connection, channel))
            return;

        connection.BytesReceived += data.Length;
        if (data.Length > (connection.IsAuthenticated ? LargestFromClient : LargestFromStranger))
        {
            network.Server.Close(connection, $"a packet of {data.Length} bytes is too large");
            return;
        }

        reader.Load(data);
        if (Read(connection, (PacketKind)reader.ReadByte()) is { } fault)
            Punish(connection, fault);
    }

    /// <summary>
    /// Applies the rate limit to one packet or call. A reliable one beyond it closes the connection; an unreliable one is only dropped,
    /// as it may be a copy that an attacker has replayed.
    /// </summary>
    public bool Bears(Connection connection, Channel channel)
    {
        if (connection.Spend(network.World.Clock.Time))
            return true;

        if (channel == Channel.Reliable)
            network.Server.Close(connection, "too many packets or calls a second");

        return false;
    }

    /// <summary>Counts an invalid packet. Too many, or one from a client that was not accepted yet, close the connection.</summary>
    public void Punish(Connection connection, string fault)
    {
        if (!connection.IsAuthenticated || connection.Strike(fault))
            network.Server.Close(connection, fault);
    }

    /// <summary>Returns what is wrong with a packet, or null.</summary>
    private string? Read(Connection connection, PacketKind kind)
    {
        if (kind == PacketKind.Hello && !connection.HasGreeted)
            return Greet(connection);

        if (kind == PacketKind.Message && connection.HasGreeted)
            return Messages.Read(connection, reader);

        if (kind == PacketKind.Goodbye)
        {
            network.Server.Disconnect(connection, atOnce: true);
            return null;
        }

        if (!connection.IsAuthenticated)
            return "a packet before the client was accepted";

        switch (kind)
        {
            case PacketKind.Calls:
                network.Objects.ReadCalls(connection, reader);
                return null;
            case PacketKind.Records:
                return network.Objects.ReadRecords(connection, reader);
            case PacketKind.SceneReady:
                network.Scenes.ReadReady(connection, reader);
                return reader.Failure;
            case PacketKind.Time:
                network.Time.Answer(connection, reader, writer);
                return reader.Failure;
            default:
                return $"unknown packet kind {(byte)kind}";
        }
    }

    private string? Greet(Connection connection)
    {
        var protocol = reader.ReadUInt32();
        var content = reader.ReadUInt32();
        if (reader.HasFailed)
            return reader.Failure;

        connection.HasGreeted = true;
        var fits = protocol == NetworkManager.Protocol && content == network.ContentHash;
        writer.Clear();
        writer.WriteByte((byte)(fits ? PacketKind.Welcome : PacketKind.Refused));
        writer.WriteUnsigned(NetworkManager.Protocol);
        writer.WriteUnsigned(network.ContentHash);
        connection.Send(writer.Written, Channel.Reliable);
        if (!fits)
        {
            network.Log.Warning(
                $"{connection} was refused: it has protocol {protocol} and content {content:x8}, "
                + $"this server {NetworkManager.Protocol} and {network.ContentHash:x8}.",
                connection);
            network.Server.Disconnect(connection);
        }
        else if (network.Authenticator is null)
        {
            network.Server.Admit(connection, true);
        }

        return null;
    }
}
