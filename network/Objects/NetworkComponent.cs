using System.Runtime.CompilerServices;
using Borvane.Engine;

namespace Borvane.Network;

/// <summary>
/// A component that exists on the server and on the clients. It declares its synchronized values and calls in
/// <see cref="Register"/>. Its network life begins when its object is spawned, and again each time a pooled object is reused.
/// </summary>
public abstract class NetworkComponent : Component
{
    private NetworkObject? networkObject;

    /// <summary>The network object that this component belongs to; null before that is created.</summary>
    public NetworkObject? NetworkObject => networkObject;

    /// <summary>Whether this process runs a server.</summary>
    public bool IsServer => Network is { IsServer: true };

    /// <summary>Whether this process runs a client.</summary>
    public bool IsClient => Network is { IsClient: true };

    public bool IsHost => Network is { IsHost: true };

    /// <summary>Whether this process's client owns the object.</summary>
    public bool IsOwner => networkObject is { } own && own.OwnerId >= 0 && Network is { IsClient: true } network && own.OwnerId == network.Client.ClientId;

    /// <summary>Whether a client owns it, which means that a human controls it. Known on every peer.</summary>
    public bool HasOwner => networkObject is { OwnerId: >= 0 };

    /// <summary>On the server: whether the owner is connected. Turns false before its objects are despawned.</summary>
    public bool IsOwnerActive => networkObject?.Owner is { IsActive: true };

    /// <summary>Whether a host's own client owns it.</summary>
    public bool IsOwnerLocal => IsHost && IsOwner;

    public int OwnerId => networkObject?.OwnerId ?? -1;

    public Connection? Owner => networkObject?.Owner;

    /// <summary>Whether it has an object id: from its spawn to its despawn.</summary>
    public bool IsSpawned => networkObject is { IsSpawned: true };

    public int ObjectId => networkObject?.ObjectId ?? -1;

    /// <summary>Its index among the object's network components, the same on every peer.</summary>
    public int ComponentIndex { get; private set; } = -1;

    public NetworkManager? Network => networkObject?.Network ?? (World.CurrentOrNone is null ? null : NetworkManager.Instance);

    public TimeManager? Time => Network?.Time;

    internal NetworkMembers Members { get; } = new();

    internal bool HasWarnedOfWrites { get; set; }

    /// <summary>Whether a value waits to be sent.</summary>
    internal bool HasChanges { get; set; }

    /// <summary>Declares the synchronized values and the calls, in an order that is the same on every peer.</summary>
    protected virtual void Register(NetworkMembers members)
    {
    }

    /// <summary>Runs first, on server and clients. Id, owner and, on a client, all values are set by then.</summary>
    protected virtual void NetworkStarted()
    {
    }

    protected virtual void ServerStarted()
    {
    }

    /// <summary>Runs after the start, even without an owner, and whenever the owner changes.</summary>
    protected virtual void ServerOwnershipChanged()
    {
    }

    protected virtual void ClientStarted()
    {
    }

    /// <inheritdoc cref="ServerOwnershipChanged"/>
    protected virtual void ClientOwnershipChanged()
    {
    }

    protected virtual void ClientStopped()
    {
    }

    protected virtual void ServerStopped()
    {
    }

    /// <summary>Runs last. Reset everything here that must not be kept when the object is reused.</summary>
    protected virtual void NetworkStopped()
    {
    }

    /// <summary>Guards methods that only a server may run: returns false and logs a warning elsewhere.</summary>
    protected bool CheckServer([CallerMemberName] string operation = "")
    {
        if (!IsServer)
            Log.Warning($"{operation} may only run on the server.", this);

        return IsServer;
    }

    internal void Bind(NetworkObject to, int index)
    {
        networkObject = to;
        ComponentIndex = index;
        Register(Members);
        Members.Bind(this);
    }

    /// <summary>Its name and what it registers, for the content hash that client and server compare.</summary>
    internal string Describe()
    {
        var members = new NetworkMembers();
        Register(members);
        var values = members.Values.Select(value => $"{value.GetType()}");
        var calls = members.Calls.Select(call => $"{call.Kind}{call.GetType()}");
        return $"{GetType().Name}:{string.Join(' ', values)}:{string.Join(' ', calls)}";
    }

    internal void Run(LifeStep step)
    {
        try
        {
            switch (step)
            {
                case LifeStep.NetworkStarted:
                    NetworkStarted();
                    break;
                case LifeStep.ServerStarted:
                    ServerStarted();
                    break;
                case LifeStep.ServerOwnershipChanged:
                    ServerOwnershipChanged();
                    break;
                case LifeStep.ClientStarted:
                    ClientStarted();
                    break;
                case LifeStep.ClientOwnershipChanged:
                    ClientOwnershipChanged();
                    break;
                case LifeStep.ClientStopped:
                    ClientStopped();
                    break;
                case LifeStep.ServerStopped:
                    ServerStopped();
                    break;
                case LifeStep.NetworkStopped:
                    NetworkStopped();
                    break;
            }
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
        }
    }
}

/// <summary>The steps of a network life. One runs on all components of an object before the next begins.</summary>
internal enum LifeStep
{
    NetworkStarted,
    ServerStarted,
    ServerOwnershipChanged,
    ClientStarted,
    ClientOwnershipChanged,
    ClientStopped,
    ServerStopped,
    NetworkStopped,
}
