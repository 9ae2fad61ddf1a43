using Borvane.Engine;

namespace Borvane.Network;

/// <summary>A world's part in a match: a server, a client, or both. Each match has a new one; a world has one at most.</summary>
[StepOrder(-2000)]
public sealed class NetworkManager : Component
{
    /// <summary>Increase this whenever the wire format changes: programs with different numbers can't play together.</summary>
    public const uint Protocol = 8;

    private static readonly WorldLocal<NetworkManager?> Current = new(() => null);
    private int sides;

    public NetworkManager()
    {
        Server = new ServerManager(this);
        Client = new ClientManager(this);
        Time = new TimeManager(this);
        Objects = new NetworkObjects(this);
        Scenes = new NetworkScenes(this);
        Pool = new NetworkObjectPool(this);
    }

    /// <summary>The one of the current world; null between matches.</summary>
    public static NetworkManager? Instance => Current.Value;

    public ServerManager Server { get; }

    public ClientManager Client { get; }

    public TimeManager Time { get; }

    public NetworkObjects Objects { get; }

    public NetworkScenes Scenes { get; }

    public NetworkObjectPool Pool { get; }

    public Authenticator? Authenticator { get; init; }

    public TransportSet Transports { get; init; } = new();

    /// <summary>Templates that can be spawned. They are sent as their index in this list.</summary>
    public IReadOnlyList<Template> Templates { get; init; } = [];

    /// <summary>Ticks a second.</summary>
    public int TickRate { get; init; } = 30;

    /// <summary>The game's part of <see cref="ContentHash"/>: a hash of the names of assets that are sent as an index.</summary>
    public uint ContentSeed { get; set; } = StableHash.Seed;

    /// <summary>A hash of everything that is sent as an index or a name. Client and server must have the same.</summary>
    public uint ContentHash
    {
        get
        {
            if (field == 0)
                field = Templates.Aggregate(ContentSeed, (hash, template) => StableHash.Of(NetworkObject.Describe(template), hash));

            return field;
        }
    }

    public bool IsServer => Server.IsActive;

    public bool IsClient => Client.IsActive;

    public bool IsHost => IsServer && IsClient;

    protected override void Created()
    {
        Current.Value = this;
        if (Authenticator is not null)
        {
            Authenticator.InitializeOnce(this);
            Authenticator.OnAuthenticationResult += Server.Admit;
        }

        Subscriptions.Add(World.Ticks.Receiving.Add(Receive, this));
        Subscriptions.Add(World.Ticks.Sending.Add(_ => Send(), this));
        World.Quitting += Stop;
    }

    protected override void Destroyed()
    {
        World.Quitting -= Stop;
        Stop();
        Pool.Clear();
        if (Current.Value == this)
            Current.Value = null;
    }

    internal void BeginSide()
    {
        if (sides++ > 0)
            return;

        World.Ticks.Restart();
        World.Ticks.Rate = TickRate;
        Time.Restart();
    }

    internal void EndSide()
    {
        if (--sides > 0)
            return;

        Scenes.Clear();

        // A newer manager may have started in this frame: then the ticks are its own.
        if (Current.Value != this)
            return;

        World.Ticks.Rate = 0;
        World.Ticks.Speed = 1;
    }

    internal void Send()
    {
        if (Server.State == LocalConnectionState.Started || Server.State == LocalConnectionState.Stopping)
            Objects.SendAsServer();

        if (Client.State == LocalConnectionState.Started)
            Objects.SendAsClient();

        Server.Flush();
        Client.Flush();
    }

    private void Stop()
    {
        Client.Stop();
        Server.Stop();
    }

    private void Receive(double seconds)
    {
        Server.Poll();
        Client.Poll();
        Time.Advance(seconds);
        Objects.ShowPoses();
    }
}
