using System.Diagnostics.CodeAnalysis;
using Borvane.Engine;

namespace WQZ;

/// <summary>
/// Finds the services of a world by the type under which they were registered. It doesn't own them: unregistering disposes nothing.
/// </summary>
public static class ServiceLocator
{
    private static readonly WorldLocal<Dictionary<Type, object?>> Services = new(() => []);

    /// <summary>Registers a service, silently replacing any other of the type.</summary>
    public static void Register<T>(T serviceInstance) => Services.Value[typeof(T)] = serviceInstance;

    public static T Resolve<T>() => (T)Services.Value[typeof(T)]!;

    public static bool TryResolve<T>([MaybeNullWhen(false)] out T value)
    {
        var isThere = Services.Value.TryGetValue(typeof(T), out var found);
        value = (T?)found;
        return isThere;
    }

    public static bool Exists<T>() => Services.Value.ContainsKey(typeof(T));

    public static void Unregister<T>() => Services.Value.Remove(typeof(T));

    /// <summary>Removes a service, unless another one has replaced it.</summary>
    public static void Unregister<T>(T ending)
        where T : class
    {
        if (TryResolve<T>(out var registered) && registered == ending)
            Unregister<T>();
    }

    public static void Reset() => Services.Value.Clear();
}
