namespace Borvane.Network;

/// <summary>Sends a client's calls to the server, which runs those that the sender is allowed to make.</summary>
internal sealed class ClientCalls(NetworkManager network, OrderedDictionary<short, NetworkObject> onServer)
{
    private readonly ByteWriter packet = new(512);

    /// <summary>The calls that this client has made since its last tick.</summary>
    public CallBuffer Waiting { get; } = new();

    public Connection? Caller { get; private set; }

    public void Clear() => Waiting.Clear();

    public void Send()
    {
        if (network.Client.Connection is not { IsAuthenticated: true } connection || Waiting.Entries.IsEmpty)
            return;

        packet.Clear();
        packet.WriteByte((byte)PacketKind.Calls);
        foreach (var entry in Waiting.Entries)
        {
            var item = packet.BeginSized();
            Waiting.Write(packet, entry);
            packet.EndSized(item);
        }

        connection.Send(packet.Written, Channel.Reliable);
        Waiting.Clear();
    }

    public void Read(Connection sender, ByteReader reader)
    {
        // A call may end the connection.
        while (reader.Remaining > 0 && sender.IsActive && network.Server.Packets.Bears(sender, Channel.Reliable))
        {
            var outer = reader.BeginSized();
            var fault = reader.Failure ?? Run(sender, reader);
            reader.EndSized(outer);
            if (fault is not null)
                network.Server.Packets.Punish(sender, fault);
        }
    }

    /// <summary>Returns what is wrong with the call, or null. A call that the sender is not allowed to make is ignored.</summary>
    private string? Run(Connection sender, ByteReader reader)
    {
        var id = reader.ReadInt16();
        var component = reader.ReadByte();
        var call = reader.ReadByte();
        if (reader.HasFailed || !onServer.TryGetValue(id, out var target))
            return reader.Failure;

        if (component >= target.Parts.Count || call >= target.Parts[component].Members.Calls.Count)
            return $"unknown call {call} of component {component} of {target}";

        var called = target.Parts[component].Members.Calls[call];
        if (called.Kind == CallKind.PublicServer || (called.Kind == CallKind.Server && target.Owner == sender))
            RunBody(called, target.Parts[component], sender, reader);

        return reader.HasFailed ? $"call {call} of {target.Parts[component]}: {reader.Failure}" : null;
    }

    private void RunBody(NetworkCall called, NetworkComponent component, Connection sender, ByteReader reader)
    {
        Caller = sender;
        try
        {
            called.Body!(reader);
        }
        catch (Exception error)
        {
            network.Log.Exception(error, component);
        }

        Caller = null;
    }
}
