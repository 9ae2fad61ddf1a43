namespace Borvane.Engine;

/// <summary>Keeps objects that are used again and again. Hooks run when one is taken, given back, or let go for good.</summary>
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

    /// <summary>The same ones, to be found at once among thousands.</summary>
    private readonly HashSet<T>? known = collectionCheck ? new(defaultCapacity, ReferenceEqualityComparer.Instance) : null;

    public int CountIdle => idle.Count;

    /// <summary>The item given back last, or a new one.</summary>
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

    /// <summary>The same, with a handle whose disposal gives the item back.</summary>
    public IDisposable Get(out T item) => new Loan(this, item = Get());

    /// <summary>Takes an item back. It is let go when as many are idle as the pool keeps.</summary>
    public void Release(T item)
    {
        if (known?.Contains(item) == true)
            throw new InvalidOperationException($"{item} was given back to its pool already.");

        onRelease?.Invoke(item);
        if (idle.Count >= maxSize)
        {
            onDestroy?.Invoke(item);
            return;
        }

        idle.Add(item);
        known?.Add(item);
    }

    /// <summary>Lets every idle item go. Those in use stay with their users.</summary>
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
