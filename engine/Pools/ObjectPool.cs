namespace Borvane.Engine;

/// <summary>Keeps objects for reuse. Hooks run when one is taken, returned or removed for good.</summary>
public sealed class ObjectPool<T>(
    Func<T> create,
    Action<T>? onGet = null,
    Action<T>? onRelease = null,
    Action<T>? onDestroy = null,
    bool collectionCheck = true,
    int defaultCapacity = 10,
    int maxSize = 10_000)
    where T : class
{
    private readonly List<T> idle = new(defaultCapacity);

    /// <summary>The idle items again, as a set: finds one that is returned twice without searching thousands.</summary>
    private readonly HashSet<T>? known = collectionCheck ? new(defaultCapacity, ReferenceEqualityComparer.Instance) : null;

    public int CountIdle => idle.Count;

    /// <summary>Takes the item that was returned last, or a new one.</summary>
    public T Get()
    {
        T item;
        if (idle.Count == 0)
        {
            item = create();
        }
        else
        {
            item = idle[^1];
            idle.RemoveAt(idle.Count - 1);
            known?.Remove(item);
        }

        onGet?.Invoke(item);
        return item;
    }

    /// <summary>The same, with a handle that returns the item when it is disposed.</summary>
    public IDisposable Get(out T item) => new Loan(this, item = Get());

    /// <summary>Returns an item to the pool, which removes it for good when it is full.</summary>
    public void Release(T item)
    {
        if (known?.Contains(item) == true)
            throw new InvalidOperationException($"{item} was returned to its pool twice.");

        onRelease?.Invoke(item);
        if (idle.Count >= maxSize)
        {
            onDestroy?.Invoke(item);
            return;
        }

        idle.Add(item);
        known?.Add(item);
    }

    /// <summary>Removes all idle items for good. Those in use are not affected.</summary>
    public void Clear()
    {
        var gone = idle.ToArray();
        idle.Clear();
        known?.Clear();
        if (onDestroy is not null)
            Array.ForEach(gone, onDestroy);
    }

    private sealed class Loan(ObjectPool<T> pool, T item) : IDisposable
    {
        private bool isOver;

        public void Dispose()
        {
            if (isOver)
                return;

            isOver = true;
            pool.Release(item);
        }
    }
}
