namespace Borvane.Network;

public enum CallKind
{
    /// <summary>To the server, by the object's owner.</summary>
    Server,

    /// <summary>To the server, by any client.</summary>
    PublicServer,

    /// <summary>To every client that has the object.</summary>
    Observers,

    /// <summary>To one client.</summary>
    Target,
}

/// <summary>
/// Runs a method on the other side of the connection. Calls are reliable and arrive in order; the arguments are written at
/// once; nothing is kept for clients that come later.
/// </summary>
public class NetworkCall(CallKind kind)
{
    public CallKind Kind { get; } = kind;

    internal Action<ByteReader>? Body { get; set; }

    protected NetworkComponent? Component { get; private set; }

    protected int Index { get; private set; }

    /// <summary>Sends it. What may not go out is dropped with a warning.</summary>
    public void Send(Connection? target = null)
    {
        if (Begin(target) is { } writer)
            Component!.Network!.Objects.EndCall(writer);
    }

    internal void Bind(NetworkComponent component, int index) => (Component, Index) = (component, index);

    protected internal ByteWriter? Begin(Connection? target)
    {
        if (Component is not { IsSpawned: true, Network: { } network, NetworkObject: { } place })
        {
            Refuse("its object is not spawned");
            return null;
        }

        switch (Kind)
        {
            case CallKind.Server when !(network.IsClient && Component.IsOwner):
                Refuse("only the owner's client may make it");
                return null;
            case CallKind.PublicServer when !network.IsClient:
                Refuse("only a client may make it");
                return null;
            case CallKind.Observers when !network.IsServer:
                Refuse("only the server may make it");
                return null;
            case CallKind.Target when !(network.IsServer && target is { IsActive: true, IsAuthenticated: true }):
                Refuse("only the server may make it, to a client that is there");
                return null;
            default:
                return network.Objects.BeginCall(place, Component.ComponentIndex, Index, Kind, target);
        }
    }

    private void Refuse(string why)
    {
        if (Engine.World.CurrentOrNone is { } world)
            world.Log.Warning($"Call {Index} of {Component} was not sent: {why}.", Component);
    }
}

/// <inheritdoc/>
public sealed class NetworkCall<T>(CallKind kind) : NetworkCall(kind)
{
    public void Send(T value, Connection? target = null)
    {
        if (Begin(target) is not { } writer)
            return;

        Codec<T>.Write(writer, value);
        Component!.Network!.Objects.EndCall(writer);
    }
}
