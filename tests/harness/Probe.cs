using Borvane.Engine;
using Borvane.Network;

namespace Borvane.Tests;

/// <summary>Records its network events, and has one value and one call of each kind.</summary>
public sealed class Probe : NetworkComponent
{
    public static readonly Template Thing = new("thing", thing =>
    {
        thing.Add(new NetworkObject());
        thing.Add(new Probe());
        thing.Add(new Probe());
    });

    /// <summary>Spawns an object with a probe on the server, and runs actions right before and after that.</summary>
    public static Probe Spawn(TestMatch match, Connection? owner = null, Action<Probe>? before = null, Action<Probe>? after = null) =>
        match.Server.World.Run(() =>
        {
            var made = match.Server.Objects.Make(Thing);
            var probe = made.Get<Probe>()!;
            probe.Steps.Clear();
            before?.Invoke(probe);
            match.Server.Objects.Spawn(made, owner);
            after?.Invoke(probe);
            return probe;
        });

    /// <summary>Raised while the object is despawned on the server.</summary>
    public event Action? Stopping;

    public List<string> Steps { get; } = [];

    public SyncValue<int> Number { get; } = new();

    public SyncValue<int> Slow { get; } = new(interval: 0.1f);

    public SyncList<string> List { get; } = new();

    public SyncSet<int> Set { get; } = new();

    public SyncDictionary<int, string> Table { get; } = new(interval: 0.1f);

    public NetworkCall<string> ToServer { get; } = new(CallKind.Server);

    public NetworkCall<string> FromAnyone { get; } = new(CallKind.PublicServer);

    public NetworkCall<string> ToAll { get; } = new(CallKind.Observers);

    public NetworkCall<string> ToOne { get; } = new(CallKind.Target);

    protected override void Register(NetworkMembers members) => members
        .Add(Number, Slow, List, Set, Table)
        .Add(ToServer, Steps.Add)
        .Add(FromAnyone, Steps.Add)
        .Add(ToAll, text => Steps.Add($"{text} with {Slow}"))
        .Add(ToOne, text => Steps.Add($"{text} with {Slow}"));

    protected override void Started() => Steps.Add("started");

    protected override void NetworkStarted() => Steps.Add(IsServer ? "network" : $"network {Number}");

    protected override void ServerStarted() => Steps.Add("server");

    protected override void ServerOwnershipChanged() => Steps.Add($"server owner {OwnerId}");

    protected override void ClientStarted() => Steps.Add("client");

    protected override void ClientOwnershipChanged() => Steps.Add($"client owner {OwnerId}");

    protected override void ClientStopped() => Steps.Add("client stop");

    protected override void ServerStopped()
    {
        Steps.Add($"server stop {OwnerId} active {IsOwnerActive}");
        Stopping?.Invoke();
    }

    protected override void NetworkStopped() => Steps.Add("network stop");
}
