using Borvane.Engine;

namespace Borvane.Network;

/// <summary>Instances of network templates that wait to be reused.</summary>
public sealed class NetworkObjectPool(NetworkManager network)
{
    private readonly Dictionary<(Template Template, bool AsServer), Stack<SceneObject>> idle = [];

    /// <summary>Creates the instances that templates ask for in advance, so that none has to be created during play.</summary>
    public void Initialize()
    {
        foreach (var template in network.Templates)
        {
            if (template.Make().Get<NetworkItemToPool>() is not { ForceLoad: true } item)
                continue;

            var made = new SceneObject[item.PoolCount];
            for (var i = 0; i < made.Length; i++)
                made[i] = Retrieve(template, asServer: true);

            foreach (var instance in made)
                Store(instance, template, asServer: true);
        }
    }

    /// <summary>Returns the instance that was stored last and still exists, or a new one. It is active.</summary>
    public SceneObject Retrieve(Template template, bool asServer, Vector3 position = default, Quaternion? rotation = null)
    {
        while (idle.TryGetValue((template, asServer), out var stack) && stack.TryPop(out var waiting))
        {
            if (waiting.IsDestroyed)
                continue;

            waiting.Position = position;
            waiting.Rotation = rotation ?? Quaternion.Identity;
            waiting.Get<NetworkPose>()?.Forget();
            waiting.IsActive = true;
            return waiting;
        }

        return World.Current.Instantiate(template, position, rotation);
    }

    public void Store(SceneObject used, Template template, bool asServer)
    {
        used.IsActive = false;
        if (!idle.TryGetValue((template, asServer), out var stack))
            idle[(template, asServer)] = stack = new();

        stack.Push(used);
    }

    /// <summary>Destroys all instances in the pool.</summary>
    public void Clear()
    {
        foreach (var waiting in idle.Values.SelectMany(stack => stack))
        {
            if (!waiting.IsDestroyed)
                waiting.Destroy();
        }

        idle.Clear();
    }
}
