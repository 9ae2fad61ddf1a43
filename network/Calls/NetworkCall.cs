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
/// Runs a method on the other side of the connection. Calls are reliable and arrive in order. The arguments are serialized at
/// once. Clients that join later don't get earlier calls.
/// </summary>
public class NetworkCall(CallKind kind)
{
    public CallKind Kind { get; } = kind;

    internal Action<ByteReader>? Body { get; set; }

    protected NetworkComponent? Component { get; private set; }

    protected int Index { get; private set; }

    /// <summary>Sends the call. If that is not allowed here, it is dropped with a warning.</summary>
    public void Send(Connection? target = null) => Begin(target)?.End();

    internal void Bind(NetworkComponent component, int index)
    {
        Component = component;
        Index = index;
    }

    private protected CallBuffer? Begin(Connection? target)
    {
        if (Component is not { IsSpawned: true, Network: { } network, NetworkObject: { } place })
            return Refuse("its object is not spawned");

        switch (Kind)
        {
            case CallKind.Server when !(network.IsClient && Component.IsOwner):
                return Refuse("only the owner's client may send it");
            case CallKind.PublicServer when !network.IsClient:
                return Refuse("only a client may send it");
            case CallKind.Observers when !network.IsServer:
                return Refuse("only the server may send it");
            case CallKind.Target when !(network.IsServer && target is { IsActive: true } && target.Presence.Includes(place.Group)):
                return Refuse("only the server may send it, to a client that has the object");
        }

        var calls = network.Objects.CallsFor(Component, Kind);
        calls.Begin(place, Component.ComponentIndex, Index, Kind == CallKind.Target ? target : null);
        return calls;
    }

    private CallBuffer? Refuse(string why)
    {
        Engine.World.CurrentOrNone?.Log.Warning($"Call {Index} of {Component} was not sent: {why}.", Component);
        return null;
    }
}

/// <inheritdoc/>
public sealed class NetworkCall<T>(CallKind kind) : NetworkCall(kind)
{
    public void Send(T value, Connection? target = null)
    {
        if (Begin(target) is not { } calls)
            return;

        Codec<T>.Write(calls.Bytes, value);
        calls.End();
    }
}
