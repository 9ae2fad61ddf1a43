using Borvane.Engine;

namespace Borvane.Network;

/// <summary>Instances of network templates that wait for their next life.</summary>
public sealed class NetworkObjectPool
{
    private readonly Dictionary<(Template Template, bool AsServer), Stack<SceneObject>> idle = [];

    /// <summary>The instance stored last that still exists, else a new one; active either way.</summary>
    public SceneObject Retrieve(Template template, bool asServer, Vector3 position = default, Quaternion? rotation = null)
    {
        while (idle.TryGetValue((template, asServer), out var stack) && stack.TryPop(out var waiting))
        {
            if (!waiting.IsAlive)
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

    /// <summary>Destroys whatever waits.</summary>
    public void Clear()
    {
        foreach (var waiting in idle.Values.SelectMany(stack => stack))
        {
            if (waiting.IsAlive)
                waiting.Destroy();
        }

        idle.Clear();
    }
}
