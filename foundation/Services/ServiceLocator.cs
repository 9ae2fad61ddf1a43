using System.Diagnostics.CodeAnalysis;
using Borvane.Engine;

namespace WQZ;

/// <summary>
/// The table through which the parts of the program meet: one object under each type that it was registered as. It stores
/// references and owns nothing. Each world has its own.
/// </summary>
public static class ServiceLocator
{
    private static readonly WorldLocal<Dictionary<Type, object?>> Services = new(() => []);

    /// <summary>Replaces whatever stood under the type, without a word.</summary>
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

    /// <summary>Removes one that ends, unless another has taken its place.</summary>
    public static void Unregister<T>(T ending)
        where T : class
    {
        if (TryResolve<T>(out var registered) && registered == ending)
            Unregister<T>();
    }

    public static void Reset() => Services.Value.Clear();
}
