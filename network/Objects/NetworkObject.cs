using Borvane.Engine;

namespace Borvane.Network;

/// <summary>Shares an object between server and clients. Belongs on the root of a template or an object of a scene.</summary>
[StepOrder(-1000)]
public sealed class NetworkObject : Component
{
    private readonly List<NetworkComponent> components = [];

    /// <summary>Whether it waits in the pool after its despawn, instead of being destroyed.</summary>
    public bool ReturnsToPool { get; set; } = true;

    /// <summary>Whether it stays spawned when its owner disconnects. Set for one life: false again after the despawn.</summary>
    public bool OutlivesOwner { get; set; }

    /// <summary>Its number while it is spawned; -1 otherwise. Objects of a scene have numbers below -1.</summary>
    public short ObjectId { get; internal set; } = -1;

    /// <summary>The client that owns it; -1 for none.</summary>
    public int OwnerId { get; internal set; } = -1;

    /// <summary>The owner's connection, on the server.</summary>
    public Connection? Owner { get; internal set; }

    public bool IsSpawned => ObjectId != -1;

    public IReadOnlyList<NetworkComponent> Components => components;

    public NetworkManager? Network { get; internal set; }

    /// <summary>The same components as a <see cref="List{T}"/>, which can be enumerated without allocating.</summary>
    internal List<NetworkComponent> Parts => components;

    internal int TemplateIndex { get; set; } = -1;

    /// <summary>Which clients have it: the bit of its networked scene, or 1 for all clients.</summary>
    internal uint Group { get; set; } = 1;

    internal bool IsOnClient { get; set; }

    internal bool IsNoted { get; set; }

    /// <summary>Whether it is being despawned. Further requests to do so are ignored.</summary>
    internal bool IsStopping { get; set; }

    internal bool IsSceneObject => ObjectId < -1;

    internal IInputPrediction? Records { get; private set; }

    internal NetworkPose? Pose { get; private set; }

    /// <summary>Describes everything about a template that must be the same on client and server.</summary>
    internal static string Describe(Template template)
    {
        var parts = new List<NetworkComponent>();
        template.Make().CollectInChildren(parts);
        return $"{template.Name}({string.Join(',', parts.Select(part => part.Describe()))})";
    }

    internal void MarkChanged()
    {
        if (!IsNoted)
            Network?.Objects.NoteChanged(this);
    }

    internal void Run(LifeStep step)
    {
        foreach (var component in components)
            component.Run(step);
    }

    internal void ResetValues()
    {
        foreach (var component in components)
        {
            foreach (var value in component.Members.Values)
                Reset(value, component);
        }

        Records?.Reset();
    }

    protected override void Created()
    {
        Object.CollectInChildren(components);
        for (var i = 0; i < components.Count; i++)
        {
            components[i].Bind(this, i);
            Records ??= components[i].Members.Records;
        }

        Pose = Get<NetworkPose>();
    }

    /// <summary>
    /// If the object is still active, it is being destroyed. Its network life has to end before the other components are destroyed.
    /// </summary>
    protected override void Disabled()
    {
        if (IsActiveAndEnabled)
            EndLife();
    }

    protected override void Destroyed() => EndLife();

    /// <summary>Logs exceptions of listeners. Otherwise one would end the despawn half-way, and the server could never stop.</summary>
    private static void Reset(SyncMember value, NetworkComponent component)
    {
        try
        {
            value.Reset();
        }
        catch (Exception error)
        {
            component.Log.Exception(error, component);
        }
    }

    private void EndLife()
    {
        if (IsSpawned)
            Network?.Objects.Despawn(this, isDestroyed: true);
    }
}
