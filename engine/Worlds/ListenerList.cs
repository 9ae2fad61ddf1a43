namespace Borvane.Engine;

/// <summary>
/// Listeners in the order in which they were added. They may be added and removed while the list is being called: removed ones
/// are skipped at once, and new ones are called the next time. Calling them allocates no memory.
/// </summary>
internal struct ListenerList<T>
    where T : class
{
    private T?[]? listeners;
    private int count;
    private int depth;
    private bool hasGaps;

    /// <summary>Null in place of a listener that was removed.</summary>
    public readonly T? this[int place] => listeners![place];

    public T Add(T listener)
    {
        listeners ??= new T?[4];
        if (count == listeners.Length)
            Array.Resize(ref listeners, count * 2);

        return listeners[count++] = listener;
    }

    public void Remove(T listener)
    {
        var place = count == 0 ? -1 : Array.IndexOf(listeners!, listener, 0, count);
        if (place < 0)
            return;

        listeners![place] = null;
        hasGaps = true;
        if (depth == 0)
            CloseGaps();
    }

    /// <summary>Keeps every listener at its index until <see cref="End"/>, and returns the number of indices.</summary>
    public int Begin()
    {
        depth++;
        return count;
    }

    public void End()
    {
        if (--depth == 0 && hasGaps)
            CloseGaps();
    }

    private void CloseGaps()
    {
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            if (listeners![i] is { } listener)
                listeners[kept++] = listener;
        }

        Array.Clear(listeners!, kept, count - kept);
        count = kept;
        hasGaps = false;
    }
}
