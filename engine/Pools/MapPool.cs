namespace Borvane.Engine;

/// <summary>Empty maps to borrow, one pool of each kind for a world.</summary>
public static class MapPool<TKey, TValue>
    where TKey : notnull
{
    private static readonly WorldLocal<ObjectPool<Dictionary<TKey, TValue>>> Pool =
        new(() => new(() => [], onRelease: map => map.Clear()));

    public static Dictionary<TKey, TValue> Get() => Pool.Value.Get();

    /// <inheritdoc cref="ObjectPool{T}.Get(out T)"/>
    public static IDisposable Get(out Dictionary<TKey, TValue> map) => Pool.Value.Get(out map);

    /// <summary>Empties a map and takes it back.</summary>
    public static void Release(Dictionary<TKey, TValue> map) => Pool.Value.Release(map);
}
