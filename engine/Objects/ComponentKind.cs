using System.Collections.Concurrent;
using System.Reflection;

namespace Borvane.Engine;

/// <summary>Lets a component run earlier (lower) or later than the others of a scene. The default is 0.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class StepOrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}

/// <summary>Which callbacks a component class has, found once a process.</summary>
internal sealed class ComponentKind
{
    private static readonly ConcurrentDictionary<Type, ComponentKind> Known = new();

    private ComponentKind(Type type)
    {
        Order = type.GetCustomAttribute<StepOrderAttribute>(inherit: true)?.Order ?? 0;
        HasUpdate = Overrides(type, "Update");
        HasLateUpdate = Overrides(type, "LateUpdate");
        HasTriggerStayed = Overrides(type, "TriggerStayed", typeof(Shape));
    }

    public int Order { get; }

    public bool HasUpdate { get; }

    public bool HasLateUpdate { get; }

    public bool HasTriggerStayed { get; }

    public static ComponentKind Of(Component component) => Known.GetOrAdd(component.GetType(), type => new ComponentKind(type));

    private static bool Overrides(Type type, string method, params Type[] arguments) =>
        type.GetMethod(method, BindingFlags.Instance | BindingFlags.NonPublic, arguments)!.DeclaringType != typeof(Component);
}
