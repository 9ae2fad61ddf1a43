namespace Borvane.Engine;

/// <summary>
/// Listeners in the order in which they came. They may come and go while they are told: who leaves hears no more, who comes
/// hears the next thing. Telling allocates nothing.
/// </summary>
internal struct ListenerList<T>
    where T : class
{
    private T?[]? listeners;
    private int count;
    private int depth;
    private bool hasGaps;

    /// <summary>None at the place of one that has left.</summary>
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

    /// <summary>Keeps every listener at its place until <see cref="End"/>, and gives the number of places.</summary>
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
